using static Game.Spirit;

namespace Content;

/// <summary>There is only fire here, and no gong listens to it. Hoops change what flies through them, so everything is a question of where one stands.</summary>
static class HoopGarden
{
    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildGround(kit);
        kit.Charger(new(0, 0, 6.4f), SpiritType.Fire);

        var isle = site.Ferry(new(-22, 6, 36), new(0, 0, 27.4f), 7, 5.8f, new(0, 0.02f, 22.2f), new(0, 0.02f, 32.6f));
        var locks = kit.Locks(new(0, 0, 22), 5, isle, 3);

        // Shown: straight through the middle.
        kit.ChangingHoop(new(-5, 1.7f, 10), -28, SpiritType.Fire, SpiritType.Wind, 0.9f);
        kit.Gong(new(-8.4f, 0, 16.4f), -28, SpiritType.Wind, locks[0]).Name = "WindGong";
        // Asked for: the hoop hangs high, and only from the hill it lies before its gong.
        kit.Ledge(new(10, -0.08f, 4), 4, 4, 1.28f);
        kit.Steps(new(5.9f, -0.08f, 4), 2.4f, 1.28f, 90, 0.36f);
        kit.ChangingHoop(new(9.2f, 2.6f, 10.4f), -8, SpiritType.Fire, SpiritType.Earth, 0.8f);
        kit.Gong(new(8.4f, 0.5f, 16.6f), -8, SpiritType.Earth, locks[1]).Name = "EarthGong";
        kit.Ledge(new(8.4f, -0.08f, 16.6f), 3.4f, 1.6f, 0.58f);
        // Turned round: two hoops in a row, and the gong stands behind whoever has come.
        kit.ChangingHoop(new(4.4f, 1.7f, 1.4f), 158, SpiritType.Fire, SpiritType.Wind, 0.9f);
        kit.ChangingHoop(new(6.2f, 1.7f, -3), 158, SpiritType.Wind, SpiritType.Earth, 0.9f);
        kit.Gong(new(8.2f, 0, -7.4f), 158, SpiritType.Earth, locks[2]).Name = "RearGong";

        // Behind the tall lantern tree, high up.
        kit.SecretTarget(new(-12.4f, 3.2f, 9.6f), 1, -70);
        site.PlaceMobs(new(0, 0, 14));
        kit.Isle(new(0, -0.08f, 37), 15, 11);
        site.LeadsTo(new(0, 0, 33));
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 7.4f), 30, 34);
        kit.Terrace(new(0, 0, 7), 5);
        kit.Floor(new(0, 0, 17.4f), 4.4f, 10);
        kit.Garden(new(-7.6f, 0, 3.4f), 5, 5.6f);
        kit.Pavilion(new(-8.6f, 0, -4), 3.6f, 3.6f);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.3f - 1.4f, 0, -2.4f));
        foreach (var (x, z, height) in (ReadOnlySpan<(float, float, float)>)[(-12, 9, 5.6f), (12, 11.6f, 4.8f), (3.4f, -6, 4.4f)]) kit.Tree(new(x, -0.08f, z), height);
        kit.Meadow(-0.08f, (-4.4f, -3), (5.6f, 9), (-10.4f, 13), (12, 3));
        kit.Petals(new(0, 0, 8), 20);
    }
}
