using Content;

namespace Tests;

/// <summary>How each area is played by somebody who knows it.</summary>
static class Walkthrough
{
    /// <summary>Plays the area that is built like this.</summary>
    public static void Play(Action<Site> area, ScriptedPlayer t) =>
        typeof(Walkthrough).GetMethod(area.Method.DeclaringType!.Name)!.CreateDelegate<Action<ScriptedPlayer>>()(t);

    public static void WeightYard(ScriptedPlayer t)
    {
        t.GoTo(0, -2.4f, 9.4f);
        t.Carry("Crate", -1.8f, -2.4f, 12);
        t.GoTo(-5, -2.4f, 20);
        t.Lead("HighCrate");
        t.GoTo(-12.2f, -2.4f, 20);
        t.PutDown(-18.4f, -4, 20);
        t.GoTo(-1, 0, 3.4f);
        t.Lead("Fetters");
        t.GoTo(0, -2.4f, 21);
        t.PutDown(0, -2.4f, 25);
        t.Wait(2);
        t.Lead("Fetters");
        t.GoTo(0, 0, 46);
    }

    public static void GongCourt(ScriptedPlayer t)
    {
        t.GoTo(0, 0, 3);
        t.PutDown(1.5f, 0, 8);
        t.Shoot("Charger", "CallingGong/Disc");
        t.Shoot("Charger", "Area1/SecretTarget");
        t.GoTo(0, 0, 6);
        t.Lead("Fetters");
        t.GoTo(0, 0, 29);
        t.PutDown(0, 0, 33);
        t.Shoot("EarthCharger", "HiddenGong/Disc");
        t.ShootWhenFree("EarthCharger", "ShutteredGong");
        t.Lead("Fetters");
        TakeLift(t, foot: 42.2f, top: 51, height: 8);
    }

    public static void BellStairs(ScriptedPlayer t)
    {
        t.Warp("WarpStone");
        t.Shoot("Charger", "SecretTarget");
        t.Use("Lever");
        t.Wait(0.5f);
        t.Warp("WarpStoneBack");
        t.Lead("Fetters");
        t.GoTo(0, 1, 18);
        t.PutDown(1.5f, 1, 21);
        t.GoTo(0, 1, 23);
        t.Wait(8);
        t.Lead("Fetters");
        ToGoal(t, 2, 42.5f);
    }

    public static void SlideYard(ScriptedPlayer t)
    {
        t.GoTo(0, 0, 6);
        t.Use("Lever");
        t.Shoot("Charger", "Gong/Disc");
        t.Wait(1.6f);
        t.Use("Charger");
        t.GoTo(0, 4.8f, 22);
        t.Use("SecretTarget");
        t.GoTo(-1, 0, 0);
        t.Lead("Fetters");
        t.GoTo(0, 4.8f, 22.8f);
        t.PutDown(0, 4.8f, 26.4f);
        t.Wait(1.5f);
        t.Lead("Fetters");
        t.GoTo(0, 4.8f, 33);
        t.GoTo(6.8f, 4.8f, 43.6f);
    }

    public static void ShutterGallery(ScriptedPlayer t)
    {
        t.GoTo(0, 0, 4);
        t.PutDown(8.6f, 0, 5);
        t.GoTo(0, 0, 7);
        t.ShootWhenFree("FireCharger", "FireGong");
        t.GoTo(-3, 0, 8.6f);
        t.ShootWhenFree("EarthCharger", "EarthGong");
        t.GoTo(0, 0, 7);
        t.Shoot("WindCharger", "WindGong/Disc");
        t.GoTo(5, 0, 4);
        t.Lead("Fetters");
        TakeLift(t, foot: 37.2f, top: 45.6f, height: 7);
    }

    public static void Needles(ScriptedPlayer t)
    {
        t.Warp("WarpStone");
        t.Shoot("Charger", "CallingGong/Disc");
        t.Warp("SecondStone");
        t.Shoot("HighCharger", "LowGong/Disc");
        t.Wait(1);
        t.Use("HighCharger");
        t.GoTo(-15.4f, 7, 24.6f);
        t.Use("SecretTarget");
        t.Warp("StoneBack");
        t.Lead("Fetters");
        t.GoTo(0, 0.8f, 20);
        t.PutDown(1.6f, 0.8f, 22);
        t.GoTo(0, 0.8f, 24);
        t.Wait(7);
        t.Lead("Fetters");
        ToGoal(t, 2, 41);
    }

    public static void HoopGarden(ScriptedPlayer t)
    {
        t.GoTo(-1.8f, 0, 4);
        t.Shoot("Charger", "WindGong/Disc");
        t.Use("Charger");
        t.GoTo(10, 1.2f, 4);
        t.Use("EarthGong/Disc");
        t.GoTo(2.2f, 0, 6.8f);
        t.Shoot("Charger", "RearGong/Disc");
        t.Shoot("Charger", "SecretTarget");
        t.GoTo(0, 0, 2);
        t.Lead("Fetters");
        t.GoTo(0, 0, 34);
    }

    public static void ScaleIsles(ScriptedPlayer t)
    {
        t.GoTo(0, 0, 7);
        t.PutDown(-3, 0, 8);
        t.Carry("PillarCrate", -4.6f, 0, 12);
        t.GoTo(8.4f, 0, 12.4f);
        t.Lead("CagedCrate");
        t.PutDown(0, 0, 14.4f);
        t.Warp("WarpStone");
        t.Lead("FarCrate");
        t.PutDown(4.6f, 0, 12);
        t.Warp("StoneBack");
        t.Lead("Fetters");
        TakeLift(t, foot: 26.35f, top: 35, height: 8);
        t.Wait(6);
        t.Leave(0, 8, 40);
    }

    public static void HeavyCourt(ScriptedPlayer t)
    {
        t.GoTo(0, 0, 4);
        t.Carry("Fetters", 0, 0, 8);
        t.Wait(1);
        t.TakeHand();
        t.Carry("NearBlock", 5.6f, 0, 11);
        t.Lead("FarBlock");
        t.GoTo(0, 2.4f, 19.4f);
        t.PutDown(5.4f, 2.4f, 22);
        t.LetGoOfHand();
        t.GoTo(0, 0, 4.4f);
        t.Lead("Fetters");
        t.GoTo(-7.4f, 3.4f, 41.6f);
    }

    public static void LastLight(ScriptedPlayer t)
    {
        t.GoTo(0, 0, 4);
        t.PutDown(-2, 0, 6);
        t.Warp("WarpStone");
        t.Use("Lever");
        t.Warp("StoneBack");
        t.Shoot("Charger", "Gong/Disc");
        t.GoTo(0, 0, 13.4f);
        t.Wait(6);
        t.Use("Charger");
        t.GoTo(1.5f, 0.3f, 24);
        t.Use("SecretTarget");
        t.GoTo(0, 0, 4);
        t.Lead("Fetters");
        ToGoal(t, 1, 31.4f);
    }

    /// <summary>With the fetters before him, and the partner behind.</summary>
    static void TakeLift(ScriptedPlayer t, float foot, float top, float height)
    {
        t.GoTo(0, 0, foot - 4);
        t.PutDown(0, 0.12f, foot);
        t.GoTo(0, 0, foot - 0.9f);
        t.GoTo(0, height, top);
    }

    /// <summary>Through the court at the end of a map.</summary>
    static void ToGoal(ScriptedPlayer t, float height, float court)
    {
        t.GoTo(0, height, court + 1.4f);
        t.PutDown(0, height, court + 5.1f);
        t.Wait(1);
        t.Leave(0, height, court + 10.5f);
    }
}
