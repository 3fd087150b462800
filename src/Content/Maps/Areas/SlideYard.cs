using static Game.Spirit;

namespace Content;

/// <summary>What can't be carried slides: two chutes come down beside a great stair, and each keeps a load behind its latch.</summary>
static class SlideYard
{
    const float Top = 4.8f, ChuteHeight = 3.6f, ChuteLength = 5.8f;

    /// <summary>Where the chutes end, and how far they lie beside the stair.</summary>
    const float Foot = 13, Aside = 7.4f;

    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildGround(kit);

        var door = site.Way(kit.Door(new(0, Top, 30), 3.4f, 3.4f));
        var locks = kit.Locks(new(0, Top, 30), 3.4f, door, 3);
        // Shown: pull the lever, and see what comes.
        kit.Lever(new(-3.6f, 0, 9.6f), -20, BuildChute(site, -Aside, locks[0], isHeavy: false));
        // Asked for: this load is too heavy for the magnet, and nobody reaches its latch but a spirit.
        kit.Isle(new(12.6f, ChuteHeight - 0.08f, 21.6f), 4.6f, 4);
        kit.Gong(new(12.4f, ChuteHeight, 21.4f), -30, null, BuildChute(site, Aside, locks[1], isHeavy: true));
        kit.Charger(new(3.4f, 0, 7), SpiritType.Wind);
        // Turned round: up here there is no chute, but somebody whose weight counts.
        kit.Seal(new(0, Top, 26.4f), locks[2]);

        // Behind a pillar, it shows itself to whoever has climbed the stairs and looks back.
        kit.SecretTarget(new(-3.4f, 3.8f, 12.98f), 1, 180);
        site.PlaceMobs(new(0, 0, 5));
        kit.Bridge(new(0, Top, 33), new(6, Top, 42.5f), 2.6f, 0.5f);
        site.LeadsTo(new(6.3f, Top, 43), 32);
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 10), 32, 28);
        kit.Terrace(new(0, 0, 5), 5.4f);
        kit.Floor(new(0, 0, 11.4f), 5, 3.6f);
        kit.Steps(new(0, 0, 13), 5, Top, tread: 0.4f);
        kit.Isle(new(0, Top - 0.08f, 28), 19, 13);
        kit.Ledge(new(0, -0.08f, 24), 6, 3.2f, Top + 0.08f);
        kit.Floor(new(0, Top, 28), 5, 10);
        kit.Flank(new(0, Top, 30), 2.2f, 9.4f, 2.8f);
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 2.8f, Top, 22.6f), new(side * 8, Top, 23.6f));
            kit.Column(new(side * 3.4f, 0, 12.4f), 5.4f, 0.45f, isBroken: side > 0);
            kit.Lantern(new(side * 3, 0, 0.6f));
            kit.Tree(new(side * 12.4f, -0.08f, 4 + side), 4.8f);
        }
        kit.Rock(new(-10.4f, -0.08f, 0.4f), 2);
        kit.Meadow(-0.08f, (-6.6f, 1), (7, 0.6f), (-11.6f, 9), (11.8f, 10));
    }

    /// <summary>A slope between cheeks of stone, its load behind a latch at the upper end and a plate at the foot.</summary>
    static SceneObject BuildChute(Site site, float x, SceneObject key, bool isHeavy)
    {
        const float Rest = 3.4f;
        var kit = site.Kit;
        kit.Ramp(new(x, -0.08f, Foot), 2.6f, ChuteLength, ChuteHeight + 0.08f);
        kit.Ledge(new(x, -0.08f, Foot + ChuteLength + Rest / 2), 4, Rest, ChuteHeight + 0.08f);
        foreach (var side in Kit.Sides) kit.Ledge(new(x + side * 1.6f, -0.08f, Foot + ChuteLength / 2 - 1.2f), 0.6f, ChuteLength + 2.5f, 1.2f);
        kit.Plate(new(x, -0.05f, Foot - 0.75f), 8, key);
        // What comes down fast stops here.
        kit.Ledge(new(x, -0.08f, Foot - 2.2f), 3.8f, 0.5f, 0.9f);

        var size = isHeavy ? 1.1f : 0.9f;
        var latch = kit.Shutter(OnSlope(x, 3.6f), 2.2f, 1.1f);
        var load = OnSlope(x, 3.6f + 0.25f + size * 0.75f) + Vector3.UnitY * (size * 0.35f);
        // Should it ever get caught, a spirit pushes it on.
        if (isHeavy) SpiritTarget.Build(site.Block(load, size));
        else site.Crate(load, size);
        return latch;
    }

    /// <summary>A place on a chute, so far up from its foot.</summary>
    static Vector3 OnSlope(float x, float up) => new(x, up * ChuteHeight / ChuteLength, Foot + up);
}
