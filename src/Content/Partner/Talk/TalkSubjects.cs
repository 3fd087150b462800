namespace Content;

/// <summary>
/// What the partner speaks of in her hints. She turns to the nearest such object, and points at it when she has a hand free.
/// </summary>
sealed class TalkSubjects : Component
{
    const float MaxMetres = 30;
    const float PointSeconds = 2.5f;
    const string PointEvent = "POINT";

    /// <summary>Talks, without their common prefix, and the names of the objects that they are about.</summary>
    static readonly (string[] Objects, string[] Talks)[] Rows =
    [
        (["AltarPlate"], ["HintAltar"]),
        (["Belfry"], ["GreatBell"]),
        (["Bucket"], ["HintBucket"]),
        (["CageLock"], ["HintCage"]),
        (["CallingGong"], ["HintFirstGong"]),
        (["CandleSeal"], ["HintCandleSeal"]),
        (["Console"], ["HintConsole"]),
        (["Counterweight"], ["HintUnload"]),
        (["CratePlate"], ["HintTwoShutters"]),
        (["EarthGong"], ["HintEarthGong"]),
        (["FarPlate"], ["HintFarPlate"]),
        (["FirstPlate"], ["HintFirstPlate"]),
        (["FirstSeal"], ["HintFirstSeal", "HintBalance"]),
        (["FirstStand", "SecondStand", "ThirdStand"], ["HintBowStand"]),
        (["Gong"], ["HintHopperGong", "HintCallNet"]),
        (["GreatDrum"], ["HintSwingBell", "HoppingDrum"]),
        (["HiddenGong"], ["HintHiddenGong"]),
        (["HoldHandGoal"], ["HintGoal"]),
        (["LaunchPad"], ["HintPad"]),
        (["Lever"], ["HintLever", "HintBellLever", "HintTurnPad", "HintFreeHand", "HintBlind"]),
        (["Lift"], ["FirstLift", "HintLift"]),
        (["LightningRod", "Rod"], ["HintRod", "HintRodFromAbove"]),
        (["LooseHoop"], ["HintLooseHoop"]),
        (["Net"], ["HintStandBehindNet", "HintSetBehindNet"]),
        (["Panel"], ["HintPanel"]),
        (["Plate"], ["HintWindGong"]),
        (["Pod"], ["HintPushPod", "HintLiftPod", "HintBehindPod"]),
        (["Seal"], ["HintSunSeal", "HintFlap"]),
        (["SideSeal"], ["HintSideSeal"]),
        (["Veil"], ["HintVeil"]),
        (["WarpStone"], ["HintGreatBell", "HintNestLever", "HintLookoutGong", "HintPerch", "HintFarCrate"]),
        (["Watcher"], ["HintLookAway", "HintLetMeWatch", "HintGreatEye"]),
    ];

    static readonly Dictionary<string, string[]> ObjectsOfTalk =
        Rows.SelectMany(row => row.Talks.Select(talk => (talk, row.Objects))).ToDictionary();

    SceneObject _subject = null!;
    StateMachine _pointing = null!;
    VoiceActionSO.Setting? _lineShown;
    bool _hasSubject;

    static PartnerTalkController Talk => Partner.Instance.BackgroundTalkController;

    public static bool Has(string talkId) => ObjectsOfTalk.ContainsKey(WithoutPrefix(talkId));

    protected override void Wake()
    {
        _subject = SceneObject.Create("TalkSubject", scene: Object.Scene);
        _pointing = Object.Child("Pointing").Add<StateMachine>(m =>
        {
            m.State("Idle").On(PointEvent, "Point");
            m.State("Point", new RequestPartnerAimAction
            {
                ActionName = "PointOut",
                Priority = Partner.CommandPriority.TalkAction + 1,
                AimTarget = _subject,
                TimeoutSec = PointSeconds,
                ContinueTalk = true,
            }).Then("Idle");
        });
        Get<PartnerTalkController>()!._FindLookTarget = Find;
    }

    protected override void Step()
    {
        var line = Talk.IsTalking() ? Talk.CurrentVoiceActionSetting : null;
        if (line == null) _lineShown = null;
        // She speaks in the foreground only while she is free, and first turns round.
        if (line == _lineShown || !_hasSubject || line!.LookAtTargetType != VoiceActionSO.LookAtTargetType.Object
            || Partner.Instance is not { AI.CurrentCommand: PartnerCommandTalk, LocoAgent.Agent.Enabled: false }) return;
        _lineShown = line;
        _pointing.Send(PointEvent);
    }

    static string WithoutPrefix(string talkId) => talkId[PartnerLines.VoicePrefix.Length..];

    /// <summary>Returns a transform at the centre of what the talk is about, or the player's if there is none near.</summary>
    Transform? Find(string talkId)
    {
        _hasSubject = false;
        if (!ObjectsOfTalk.TryGetValue(WithoutPrefix(talkId), out var names)) return null;
        var nearest = MaxMetres;
        if (Map.Current is { } map) Search(map.Transform);
        return _hasSubject ? _subject.Transform : ReferenceResolver.GetLookTransform(ReferenceResolver.Type.Player);

        void Search(Transform parent)
        {
            foreach (var child in parent.Children)
            {
                if (!child.Object.Active) continue;
                var distance = Vector3.Distance(child.Position, Transform.Position);
                if (distance < nearest && names.Contains(child.Object.Name))
                {
                    nearest = distance;
                    _hasSubject = true;
                    _subject.Transform.Position = child.Object.GetInChildren<Collider>()?.Bounds.Center ?? child.Position;
                }
                Search(child);
            }
        }
    }
}
