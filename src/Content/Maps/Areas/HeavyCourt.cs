/*
 * Lays out a court on two levels, where two blocks have to rest on two plates to free the door at
 * its upper end. Build lets BuildGround set the terrain, then makes the door's locks before the
 * plates, because each plate is handed one of them to switch. Both methods place the upper level
 * by Step.
 */
namespace Content;

/// <summary>Stones that no magnet lifts alone. The partner gives a hand, and they fly.</summary>
static class HeavyCourt
{
    const float Heavy = 40, Step = 2.4f;

    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildGround(kit);
        var locks = kit.Locks(new(0, Step, 27), 3.4f, site.Way(kit.Door(new(0, Step, 27), 3.4f, 3.4f)));

        // Where her fetters lie, she holds out her hand.
        kit.Seal(new(0, 0, 8), kit.Graph(m =>
        {
            // Wait reacts only to Activate, so a Deactivate that comes before the first offer
            // changes nothing.
            m.State("Wait").On(Kit.Activate, "Offer");
            m.State("Offer", new OfferPartnerHands { Hands = Partner.Offer.One }).On(Kit.Deactivate, "Withdraw");
            m.State("Withdraw", new OfferPartnerHands { Hands = Partner.Offer.None }).On(Kit.Activate, "Offer");
        }, "Hand"));
        kit.Plaque(new(2.6f, 0, 6), "Level.Text.Hand", 24);

        site.Block(new(-5.6f, 0, 10.4f), 1.2f, 14).Name = "NearBlock";
        kit.Plate(new(5.6f, 0, 11), Heavy, locks[0]);
        // This block starts at height 0 while its plate lies at Step, so it has to get 2.4 m up.
        site.Block(new(-7.4f, 0, 15.4f), 1.2f, -20).Name = "FarBlock";
        kit.Plate(new(5.4f, Step, 22), Heavy, locks[1]);

        site.PlaceMobs(new(0, 0, 12));
        // Climbs from 2.4 to 3.4 m, the height that LeadsTo gets below; move both ends together.
        kit.Bridge(new(0, Step, 30), new(-7, Step + 1, 40.5f), 2.6f, 0.6f);
        site.LeadsTo(new(-7.4f, Step + 1, 41), -30);
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 8.4f), 26, 25);
        kit.Floor(new(0, 0, 8), 5, 15);
        kit.Isle(new(0, Step - 0.08f, 24), 23, 15);
        kit.Steps(new(0, 0, 12.7f), 5, Step);
        kit.Floor(new(0, Step, 23.6f), 5, 9);
        kit.Flank(new(0, Step, 27), 2.3f, 11.3f, 2.8f);
        foreach (var side in Kit.Sides)
        {
            kit.Column(new(side * 4, 0, 2), 4.8f, 0.45f, isBroken: side < 0);
            kit.Lantern(new(side * 3.4f, Step, 18.2f));
        }
        kit.Tree(new(9.6f, -0.08f, 4.6f), 5);
        kit.Tree(new(-9.4f, -0.08f, 5), 4.4f);
        kit.Petals(new(0, 0, 12), 20);
        kit.Meadow(-0.08f, (-6.4f, 3), (7, 7.6f), (-9, 12));
    }
}
