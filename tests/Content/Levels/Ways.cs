namespace Tests;

/// <summary>How each area is played by somebody who knows it.</summary>
static class Ways
{
    public static void WeightYard(Traveller t)
    {
        t.GoTo(0, -2.4f, 9.4f);
        t.Carry("Crate", -1.8f, -2.4f, 12);
        t.GoTo(-8, -2.4f, 20);
        t.Carry("HighCrate", -18.4f, -4, 20);
        t.GoTo(-1, 0, 3.4f);
        t.Lead("Fetters");
        t.GoTo(0, -2.4f, 21);
        t.PutDown(0, -2.4f, 25);
        t.Wait(2);
        t.Lead("Fetters");
        t.GoTo(0, 0, 46);
    }

    public static void GongCourt(Traveller t)
    {
        t.GoTo(0, 0, 3);
        t.PutDown(1.5f, 0, 8);
        t.Shoot("Charger", "CallingGong/Disc");
        t.GoTo(0, 0, 6);
        t.Lead("Fetters");
        t.GoTo(0, 0, 29);
        t.PutDown(0, 0, 33);
        t.Shoot("EarthCharger", "HiddenGong/Disc");
        t.Shoot("EarthCharger", "ShutteredGong/Disc");
        t.Lead("Fetters");
        t.GoTo(0, 0, 38);
        t.PutDown(0, 0.12f, 42);
        t.GoTo(0, 0, 41);
        t.Wait(4);
        t.GoTo(0, 8, 51);
    }

    public static void BellStairs(Traveller t)
    {
        t.Use("WarpStone");
        t.Wait(0.5f);
        t.Use("Lever");
        t.Wait(0.5f);
        t.Use("WarpStoneBack");
        t.Wait(0.5f);
        t.Lead("Fetters");
        t.GoTo(0, 1, 18);
        t.PutDown(1.5f, 1, 21);
        t.GoTo(0, 1, 23);
        t.Wait(8);
        t.Lead("Fetters");
        t.GoTo(0, 2, 44);
        t.PutDown(0, 2, 47.6f);
        t.Wait(1);
        t.GoTo(0, 2, 53);
    }
}
