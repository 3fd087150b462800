namespace Content;

/// <summary>The lever for the bridge lies on a needle that only a warp stone reaches. The ball comes while the player is there.</summary>
static class OneIsleOff
{
    static readonly Vector3 Center = new(0, 0, 5), Needle = new(16, 2, 11);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(Center - Vector3.UnitY * 0.08f, width: 19, depth: 19);
        kit.Terrace(Center, radius: 6.4f);
        kit.Sail(new(-6.6f, -0.08f, 2), height: 15, yaw: -60);
        kit.Remark(new(0, 1, 3), size: new(14, 4, 8), "VO_P0001_SailWalk");
        kit.WarpStone(new(4.4f, 0, 9.4f), to: Needle, arrivalYaw: -110);

        var gate = Center + Maths.Euler(0, -40, 0).Forward() * 7.4f;
        var shutter = area.EndAtRopeBridge(gate, yaw: -40, rise: -1.5f);
        var locks = kit.Within("Locks", gate, yaw: -40).Locks(new(0, 0, -0.4f), width: 3.4f, shutter);

        kit.Isle(Needle - Vector3.UnitY * 0.08f, width: 8, depth: 8);
        kit.Sail(Needle + new Vector3(2.8f, -0.08f, 1), height: 10, yaw: 70);
        // The screen hides the lever from the large isle.
        kit.Wall(Needle + new Vector3(-0.6f, -0.08f, 2), width: 2, height: 1.8f, yaw: 65);
        kit.Lever(Needle + new Vector3(0.6f, 0, 2.2f), yaw: 20, locks[0], kit.Ambush(Center, size: default, locks[1]));
        kit.WarpStone(Needle + new Vector3(1, 0, -2), to: new(2, 0, 7), arrivalYaw: -90).Named("StoneBack");
        kit.HangingTower(new(4, 24, 30), width: 7, floors: 5);
        area.Bounds = Bounds.FromCenterSize(new Vector3(3, 5, 9), new Vector3(40, 20, 32));
    }
}
