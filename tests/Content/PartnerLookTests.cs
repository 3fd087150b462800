using CommonTracks;

namespace Tests;

public sealed class PartnerLookTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Ch1_Map1");

    static Partner Partner => Partner.Instance;

    public void Dispose() => _game.Dispose();

    static Transform[] VisibleLinks() =>
        [.. Partner.Fetters.ChainAnimator!.Transform.Children.Where(link => link.LocalScale.X > 0.5f)];

    [Fact]
    public void The_chain_joins_her_ankle_to_the_ball_in_every_costume_until_it_fades()
    {
        foreach (var costume in new[] { 1, 2, 0 })
        {
            Partner.SetCostume(costume, keepMasks: true);
            var ball = Partner.Fetters.Transform.Position;
            Partner.Teleport(ball + Vector3.UnitX * (0.7f + 0.4f * costume), Quaternion.Identity, ball, Quaternion.Identity);
            _game.Run(seconds: 1);

            Vector3[] path =
                [Partner.Animator.Transform.Find(FigureSide.Left.Foot)!.Position, .. VisibleLinks().Select(link => link.Position)];
            Assert.All(path.Zip(path.Skip(1), Vector3.Distance), gap => Assert.InRange(gap, 0, 0.08f));
            Assert.InRange(Vector3.Distance(path[^1], Partner.Fetters.Transform.Position + Vector3.UnitY * 0.21f), 0, 0.33f);
        }

        var fade = new Sequence();
        fade.Track<FettersChainFadeOutTrack>().At(0, 1, new FettersChainFadeOut());
        SceneObject.Create("Scene").Add(new Director { Sequence = fade }).Play();
        _game.Run(seconds: 2.5f);
        Assert.Empty(VisibleLinks());

        Partner.Fetters.Reset();
        _game.Step();
        Assert.NotEmpty(VisibleLinks());
    }

    [Fact]
    public void Her_mouth_moves_with_her_voice_and_her_face_shows_its_mood()
    {
        var face = Partner.Animator.Get<FigureFace>()!;
        Partner._VocalizationController.PlayVoice("VO_P0001_Mended_01", ScreenText.Line);
        _game.RunUntil(() => face.Pose is { Open: > 0.7f, Smile: > 0.5f }, seconds: 2);
        _game.RunUntil(() => face.Pose.Open < 0.1f, seconds: 3);
    }
}
