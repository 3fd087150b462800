/*
 * Builds an area with two ways into the same ambush. On a first visit BuildScene plays the story
 * scene, which activates the ambush at its end. After a death, a note in the GameManager's
 * RetryNotes makes Build start the player on the second deck and leave the scene out.
 * WatchForDeath writes that note in both cases, and in both the ambush is what opens the gate to
 * the rope bridge.
 */
using static Game.Spirit;

namespace Content;

/// <summary>A calm walk over two decks, until Sabi appears and sends the dark ball. The way opens once she is pulled free.</summary>
static class SabisWarning
{
    static readonly Vector3 Meeting = new(-5, 0, 27), RetryStart = new(-4.4f, 0, 21.4f);

    /// <summary>Whoever dies after the scene tries again from right before the ambush, without another scene.</summary>
    const string HasDiedAfterScene = "DiedAfterSabisWarning";

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.SkyJunk(new(0, 0, 2), length: 24, beam: 11, yaw: -90);
        kit.Charger(new(-3.4f, 0, 4.4f), SpiritType.Wind);
        kit.RopeBridge(new(-0.4f, 0.02f, 7), new(-3.6f, 0.02f, 20.6f));
        // On the back of the cabin.
        kit.Waymarks(kit.SecretTarget(new(9.9f, 1.7f, 2), id: 1, yaw: -90), new(6, 0, -1.4f), new(10.6f, 0, -0.8f));
        area.Marker("SecretView", new(11.2f, 0, 0));

        kit.SkyJunk(Meeting, length: 34, beam: 14, yaw: 96);
        kit.FarJunk(new(40, 9, 38), length: 24, yaw: 100);
        kit.FarJunk(new(-40, 3, 14), length: 20, yaw: 60);
        kit.FarJunk(new(-30, 16, 66), length: 26, yaw: 80);
        kit.FarJunk(new(14, -1, -32), length: 26, yaw: -70);
        kit.Cranes(Meeting + Vector3.UnitY * 20);

        var gate = area.EndAtRopeBridge(Meeting + new Vector3(1.4f, 0, 6), yaw: 22, rise: 1);
        kit.ColorPool(Meeting, radius: 9, ColorPoolPiece.Cold);
        // Remove reads the note and clears it in one step, so it serves for a single build and a
        // further death has to leave it again. Without a GameManager the result is null, which is
        // not true, and the scene is built.
        if (GameManager.InstanceOrNull?.RetryNotes.Remove(HasDiedAfterScene) == true)
        {
            area.StartAt(RetryStart);
            // No scene activates the ambush here, so it gets a box of its own instead of the
            // default size.
            area.RemoveOnceCleared(kit.Ambush(Meeting, size: new(14, 4, 7), gate));
            WatchForDeath(area, hasSeenScene: () => true);
        }
        else
        {
            var scene = BuildScene(area, kit.Ambush(Meeting, size: default, gate));
            WatchForDeath(area, hasSeenScene: () => scene.Spot.IsStarted);
        }
        area.Bounds = Bounds.FromCenterSize(new Vector3(-4, 5, 18), new Vector3(40, 20, 46));
    }

    static void WatchForDeath(AreaBuilder area, Func<bool> hasSeenScene)
    {
        // A death before the scene has started leaves no note, so the scene still plays on the
        // next try. Nor does a death count once the area is cleared.
        bool HasDied() => hasSeenScene() && !area.Area.IsCleared && !GameManager.Instance.GameHealth.IsAlive();
        area.Kit.Graph(m =>
        {
            m.State("Watch", new Check(HasDied) { YesEvent = "DEAD", EveryFrame = true }).On("DEAD", "Dead");
            // No event leads out of this state, so the note is added once per build.
            m.State("Dead", new Call(() => GameManager.Instance.RetryNotes.Add(HasDiedAfterScene)));
        });
    }

    static StoryScene BuildScene(AreaBuilder area, SceneObject ambush)
    {
        var kit = area.Kit;
        var sabi = new SabiApparition(kit.Put("Sabi", Meeting + new Vector3(-0.9f, 0.4f, -0.1f), yaw: 142));
        // The order matters: Sabi has to be active before the scene looks at her and poses her,
        // she is switched off while the screen is white so that nobody sees her vanish, and the
        // ambush starts only after the picture is back.
        return StoryScene.OnRing(area.RemoveOnceCleared(kit.Put("Warning", Meeting + new Vector3(0.6f, 0, -3))), s => s
            .PlacePartner(new(0.9f, 0, 3.4f)).Do(() => sabi.Object.SetActive(true)).Sound("SE_MAP_SABI_APPEAR").LookAt(sabi.Object).Wait(1)
            .Say("VO_WARNING_Sabi_01", "VoAction_Surprised")
            .React(Mood.Afraid).Pose("Talk", 3, sabi.Animator).Say(sabi.Voice, "VO_WARNING_SitStill_01", Mood.Angry, Mood.Stern).Wait(0.4f)
            .FadeOut(0.4f, toWhite: true).Do(() => sabi.Object.SetActive(false)).FadeIn(0.4f).Activate(ambush))
            .AlsoPastRing(width: 30, depth: 8.5f);
    }
}
