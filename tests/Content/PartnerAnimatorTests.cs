namespace Tests;

public sealed class PartnerAnimatorTests : IDisposable
{
    const string Mounting = "Common_FettersMountStart > Common_FettersMountEnd";

    readonly GameDriver _game = GameDriver.Enter("Ch1_Map1");
    readonly List<string> _events = [];
    Animator _animator = null!;
    readonly Transform _root;

    public PartnerAnimatorTests() => _root = SceneObject.Create("Double", root =>
    {
        root.Transform.Position = Vector3.UnitY * 100;
        root.Add<NavAgent>();
        root.Child("Model", model =>
        {
            _animator = Figure.Add(model, FigureOutfit.Partner);
            _animator.Controller = PartnerAnimator.Controller;
            FigureRig.Add(model);
            foreach (var name in new[] { "AimIKEvent", "DialogEnd", "PlayerDeath" })
                model.Get<AnimationEventListener>()!.AddListener(name, _ => _events.Add(name));
        });
    }).Transform;

    public void Dispose() => _game.Dispose();

    /// <summary>A script's steps are two seconds apart. Each sets parameters: to 1, or to the value after "=".</summary>
    [Theory]
    [InlineData(Mounting, "fettersIdle", "")]
    [InlineData(Mounting
        + " > Common_IsFettersStagger > Common_IsFettersStagger=0 > Common_FettersDismountStart > Common_FettersDismountEnd", "idle", "")]
    [InlineData(Mounting + " > FettersDeprive_Bool > FettersDeprived > FettersDeprive_Bool=0", "fettersIdle", "")]
    [InlineData(Mounting + " > FettersSuck_Bool > FettersSuck_Bool=0 > Common_FettersDeath", "Base Layer.Riding.death", "PlayerDeath")]
    [InlineData("FettersRestraint Common_FettersMountStart > Common_FettersMountEnd > Common_ActionCancel", "fettersIdle", "")]
    [InlineData(Mounting + " > FettersRestraint > FettersRestraintDamage Common_Wound=1", "idleLightWound", "")]
    [InlineData("Common_Wound=2 Common_DamageHeavy > Common_Death", "Base Layer.death", "PlayerDeath")]
    [InlineData("Common_Wound=1 > Common_cureCall > Common_cure > Common_cureTurn > Common_cured Common_Wound=0", "idle", "")]
    [InlineData("HoldHand HoldHandStart_NoTurn > HoldHand=0", "idle", "")]
    [InlineData("Common_PointingEnd > Common_PointingStartL", "pointingLoopL", "AimIKEvent")]
    [InlineData("Common_PointingStartR > Common_PointingEnd", "idle", "AimIKEvent AimIKEvent")]
    [InlineData("Common_DialogStartL > Common_DialogYes", "idle", "AimIKEvent AimIKEvent DialogEnd")]
    [InlineData("Common_ActionCancel > Common_DialogStartR", "dialogLoopR", "AimIKEvent")]
    [InlineData("idleNervous > idleNervous=0 Common_Guard > Common_ActionCancel", "idle", "")]
    [InlineData("Common_spiritReactionStart > Common_spiritReaction=2", "idle", "")]
    [InlineData("VoAction_Think > VoAction_Think=0 VoAction_Wave > VoAction_Cancel", "idle", "")]
    [InlineData("Bow_Draw > Bow_Draw=0 > Recover_Foot", "idle", "")]
    [InlineData("Faint", "faint", "")]
    public void Each_action_flows_to_its_end_without_a_pop(string script, string end, string events)
    {
        string[] watched =
            [FigureBones.Head, .. FigureSide.Both.SelectMany(side => new[] { side.Hand, side.Forearm, side.Shin, side.Foot })];
        var bones = Array.ConvertAll(watched, name => _animator.Transform.Find(name)!);
        _game.Step();
        foreach (var step in $"{script} > > ".Split('>'))
        {
            foreach (var setting in step.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(s => s.Split('=')))
                _animator.SetInt(setting[0], setting.Length > 1 ? int.Parse(setting[1]) : 1);
            for (var frame = 0; frame < 120; frame++)
            {
                var before = Array.ConvertAll(bones, bone => bone.Position);
                _game.Step();
                foreach (var (bone, position) in bones.Zip(before))
                    Assert.True(Vector3.Distance(bone.Position, position) < 0.14f,
                        $"{bone.Object.Name} jumps in frame {frame} of \"{step}\"");
            }
        }
        Assert.True(_animator.Current().IsNamed(end) && !_animator.InTransition());
        Assert.Equal(events, string.Join(' ', _events));
    }

    [Theory]
    [InlineData("Common_FixedTurn", 0, 90)]
    [InlineData("Common_cureTurn", 0, -170)]
    [InlineData("HoldHandStart_Turn", 0, 60)]
    [InlineData("Common_ShortLoco", 0.35f, 45)]
    [InlineData("Common_ShortLoco", 0, -160)]
    public void Turns_and_short_steps_arrive_with_one_foot_always_planted(string trigger, float x, float yaw)
    {
        _game.Step();
        _animator.SetBool("HoldHand", true);
        _animator.SetFloat("Common_CureDirection", yaw / 180);
        _animator.SetFloat("Common_ShortLocoTargetPos.x", x);
        _animator.SetFloat("Common_ShortLocoTargetPos.y", _root.Position.Y);
        foreach (var angle in new[] { "Common_HoldHandTurn", "Common_ShortLocoFaceAngle", "Common_ShortLocoTargetRot.y" })
            _animator.SetFloat(angle, yaw);
        _animator.SetTrigger(trigger);

        var toes = Array.ConvertAll(FigureSide.Both, side => _animator.Transform.Find(side.Toe)!);
        var slide = 0f;
        for (var frame = 0; frame < 120; frame++)
        {
            var before = Array.ConvertAll(toes, toe => toe.Position);
            _game.Step();
            slide += toes.Zip(before, (toe, position) => Vector3.Distance(toe.Position, position)).Min();
        }
        Assert.InRange(slide, 0, 0.05f);
        Assert.Equal(yaw, Maths.DeltaAngle(0, _root.Euler.Y), 1f);
        Assert.Equal(x, _root.Position.X, 0.01f);
    }

    [Fact]
    public void An_emotion_overrides_the_face_of_the_body_clip_until_it_is_ended()
    {
        var face = _animator.Get<FigureFace>()!;
        _animator.SetInt(PartnerAnimator.Wound, 2);
        _animator.SetTrigger("Face_Joy");
        _game.Run(seconds: 1);
        Assert.Equal(FacePose.Joy.Smile, face.Pose.Smile, 0.01f);

        _animator.SetTrigger("Common_ForceFacialIdle");
        _game.Run(seconds: 1);
        Assert.Equal(FacePose.Sad.Smile, face.Pose.Smile, 0.01f);
    }
}
