using static Game.Spirit;

namespace Content;

/// <summary>
/// On the lookout a gong unlocks the goal, but also raises a shutter between player and partner and calls the ball. The player has to
/// open the shutter again before the fetters can be caught.
/// </summary>
static class ShutteredLookout
{
    static readonly Vector3 Center = new(0, 0, 7), Lookout = new(-18, 1.5f, 8);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(Center - Vector3.UnitY * 0.08f, width: 20, depth: 24);
        kit.Terrace(new(0, 0, 4), radius: 5.6f);
        kit.Floor(new(0, 0, 12.4f), width: 4, depth: 6.4f);
        kit.Gate(new(0, -0.08f, 16.4f), width: 3.6f, height: 3.8f);
        kit.Sail(new(6, -0.08f, 13), height: 20, yaw: 15);
        kit.Tree(new(7, -0.08f, 3), height: 5);
        kit.WarpStone(new(-5, 0, 9.6f), to: Lookout, arrivalYaw: 90);
        var goal = area.EndAtGoal(new(0, 0, 13.6f), isLocked: true);

        kit.Isle(Lookout - Vector3.UnitY * 0.08f, width: 11, depth: 11);
        var shutter = kit.Shutter(Lookout + new Vector3(3.2f, -0.08f, 0), width: 7.4f, height: 3.4f, yaw: 90);
        shutter.Transform.Find("Slab")!.Object.Tag = Const.TagPointerBlocker;
        // The lever comes up with the shutter, so it can't be spent beforehand.
        var lever = kit.Put("RisingLever", Lookout + new Vector3(1.6f, -1.8f, 2.2f));
        new Kit(lever, kit.Palette).Lever(default, yaw: 40, shutter);
        kit.Charger(Lookout + new Vector3(-1.4f, 0, -2.4f), SpiritType.Fire);
        kit.WarpStone(Lookout + new Vector3(1.4f, 0, -2.6f), to: new(-2.6f, 0, 7), arrivalYaw: 120).Named("StoneBack");
        // High on the lookout's mast, behind the arriving player.
        kit.Sail(Lookout + new Vector3(-4.4f, -0.08f, -0.4f), height: 11, yaw: 90);
        kit.SecretTarget(Lookout + new Vector3(-3.6f, 6, -1), id: 2, yaw: -90);

        var ambush = kit.Ambush(Center, size: default, goal);
        var trap = kit.Graph(m =>
        {
            m.State("Open", Kit.SendEventTo(Kit.Activate, shutter)).On(Kit.Activate, "Sprung");
            m.State("Sprung", Kit.SendEventTo(Kit.Deactivate, shutter), new WaitTime { Seconds = 4 },
                Kit.MoveLocal(lever, lever.Transform.LocalPosition with { Y = Lookout.Y }, seconds: 0.6f)).Then("Ambush");
            m.State("Ambush", Kit.SendEventTo(Kit.Activate, ambush));
        }, "Trap");
        kit.Gong(Lookout + new Vector3(-3, -0.08f, 2.4f), yaw: -50, element: null, trap);
        kit.HangingTower(new(-14, 22, 34), width: 8, floors: 6);
    }
}
