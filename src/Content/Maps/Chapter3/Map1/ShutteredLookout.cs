using static Content.Kit;
using static Game.Spirit;

namespace Content;

/// <summary>
/// A gong on the lookout boat unlocks the goal, but also raises a shutter between player and partner and calls the ball. The player has
/// to lower the shutter before the fetters can be caught.
/// </summary>
static class ShutteredLookout
{
    static readonly Vector3 Center = new(0, 0, 4.6f), Lookout = new(-10, 1, 22);

    public static void Build(AreaBuilder area)
    {
        const float LookoutYaw = 152;
        var kit = area.Kit;
        kit.SkyJunk(Center, length: 38, beam: 14.4f, yaw: 90);
        kit.Gate(new(2, 0, 11), width: 3.6f, height: 3.8f);
        var goal = area.EndAtGoal(new(2, 0, 8.6f), isLocked: true);
        kit.WarpStone(new(-3.4f, 0, 8.6f), to: Lookout + Maths.Polar(LookoutYaw, -2.8f), LookoutYaw - 20);
        kit.FarJunk(new(24, 6, 42), length: 30, yaw: 110);
        // On the lookout's cabin.
        kit.SecretTarget(new(-3, 2.4f, 23.84f), id: 2, yaw: 62);

        // The lookout's +z points at the partner.
        var boat = kit.Within("Lookout", Lookout, LookoutYaw);
        boat.SkyJunk(default, length: 26, beam: 10.6f, yaw: 90);
        boat.Charger(new(-3.6f, 0, -1.6f), SpiritType.Fire);
        boat.WarpStone(new(3.4f, 0, -2), to: new(0, -Lookout.Y, 16.4f), arrivalYaw: 0).Named("StoneBack");
        var line = kit.LanternLine(goal, Lookout + new Vector3(3.8f, 2.9f, -0.3f), new(0.2f, 5, 11));
        var trap = BuildTrap(boat, kit.Ambush(Center, size: default, line));
        var hint = kit.Hint(new(0, 1, 12), size: new(40, 6, 34), "VO_P0001_HintLookoutGong", afterSeconds: 35,
            when: () => !boat.IsPlayerWithin(metres: 14), about: "WarpStone");
        // The alcove's back is turned to the other decks.
        boat.Alcove(new(-3.2f, 0, 2), yaw: -22, width: 3, depth: 2, height: 2.9f)
            .Gong(Vector3.UnitZ * 0.4f, yaw: 0, SpiritType.Fire, trap, hint);
        area.Bounds = Bounds.FromCenterSize(new Vector3(0, 5, 12), new Vector3(44, 20, 36));
    }

    static SceneObject BuildTrap(Kit boat, SceneObject ambush)
    {
        // It ends behind the alcove, clear of the lantern at the rail, so that one can walk round either end.
        var shutter = boat.Shutter(new(0.9f, 0, 4), width: 8.2f, height: 2.8f);
        shutter.Transform.Find("Slab")!.Object.Tag = Const.TagPointerBlocker;
        // The lever comes up with the shutter, so it can't be spent beforehand.
        var lever = boat.Put("RisingLever", new(0.6f, -1.6f, 0.6f));
        new Kit(lever, boat.Palette).Lever(default, yaw: 0, shutter);
        return boat.Graph(m =>
        {
            m.State("Open", SendEventTo(Activate, shutter)).On(Activate, "Sprung");
            m.State("Sprung", SendEventTo(Deactivate, shutter),
                MoveLocal(lever, lever.Transform.LocalPosition with { Y = 0 }, seconds: 0.6f),
                new SayInBackground { TalkId = "VO_P0001_ShutterTrap", When = () => shutter.IsIn("Off"), Subject = "Lever" },
                    new WaitTime { Seconds = 4 }).Then("Ambush");
            m.State("Ambush", SendEventTo(Activate, ambush));
        }, "Trap");
    }
}
