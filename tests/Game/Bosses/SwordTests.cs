using static Game.Spirit;

namespace Tests;

/// <summary>Flying swords and their formations, summoned from 12 m in front of the player.</summary>
public sealed class SwordTests : IDisposable
{
    readonly GameDriver _game;
    readonly List<int> _hits = [];
    Transform _summoner = null!;
    BossTigerSwordList _list = null!;
    BossTigerFormationThrowingSwords _throwing = null!;
    EventSwordCage _cage = null!;

    public SwordTests()
    {
        _game = Battlefield.Open(kit =>
        {
            _summoner = kit.Put("Summoner", new(0, 0, 12), yaw: 180).Transform;
            _list = SwordModel.AddList(kit.Put("Swords", default), new BossTigerSwordList(), count: 3);
            _throwing = SwordModel.AddThrowingFormation(_summoner.Object, count: 3, height: 6);
            _cage = SwordModel.BuildEventCage(kit.Put("EventCage", default), _summoner);
        });
        _list.SetSwordDamage(7);
        _game.Health.OnHitPlayer += (damage, _, _) => _hits.Add(damage);
    }

    BossTigerSword First => _list._Swords[0];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Thrown_swords_each_hit_a_player_who_stands_still_once_and_fade()
    {
        Throw();
        RunFormation(until: () => !_throwing.IsPlaying);
        Assert.Equal([7, 7, 7], _hits);
        _game.Run(seconds: 1.2f);
        Assert.DoesNotContain(_list._Swords, sword => sword.IsShowing);
    }

    [Theory]
    [InlineData(BossTigerSword.MovePattern.Appear)]
    [InlineData(BossTigerSword.MovePattern.EntrySurround)]
    [InlineData(BossTigerSword.MovePattern.Surrounding)]
    [InlineData(BossTigerSword.MovePattern.Attack)]
    public void A_formation_goes_on_without_a_sword_that_is_hidden_on_its_way(BossTigerSword.MovePattern during)
    {
        Throw();
        RunFormation(until: () => First.IsShowing && First.CurrentMovePattern == during);
        First.Hide(immediately: false);
        RunFormation(until: () => !_throwing.IsPlaying);
        Assert.Equal([7, 7], _hits);
    }

    [Fact]
    public void A_fading_sword_can_be_summoned_again_and_knocked_out_by_its_weak_element()
    {
        var hides = 0;
        First.BeginHideListener += _ => hides++;
        Summon(delay: 0);
        First.Hide(immediately: false);
        _game.Step(frames: 5);
        Summon(delay: 1);
        Assert.True(First.IsShowing);
        Assert.Equal(1, hides);

        First.SetSpiritColliderEnabled(true, SpiritType.Wind);
        _game.Hit(First._SpiritCollisionController, SpiritType.Fire, isStrong: true).Run(seconds: 1);
        Assert.True(First.IsShowing);
        _game.Hit(First._SpiritCollisionController, SpiritType.Wind).Run(seconds: 1);
        Assert.False(First.IsShowing);
        Assert.Equal(2, hides);

        void Summon(float delay)
        {
            First.RequestAppear(_summoner, new(0, 5, 0), topHeight: 5, delay, moveTime: 0.2f, floatingHeight: 0, callback: null);
            _game.Run(seconds: 2);
        }
    }

    [Theory]
    [InlineData(new float[] { 0 }, 9, false)]
    [InlineData(new float[] { 0 }, 12, true)]
    [InlineData(new float[] { 0, -30, -60 }, 12, false)]
    public void A_sound_is_refused_near_recent_plays_and_further_away_the_more_there_are(float[] played, float at, bool isAllowed)
    {
        Assert.All(played, x => Assert.True(MayPlayAt(x)));
        Assert.Equal(isAllowed, MayPlayAt(at));
        _game.Run(seconds: 0.25f);
        Assert.True(MayPlayAt(0));

        bool MayPlayAt(float x)
        {
            First.Transform.Position = new Vector3(x, 0, 0);
            return _list.DetermineShouldPlaySE(First._SoundAgent, "SE_SWORD_FLY");
        }
    }

    [Fact]
    public void The_story_cage_rings_the_partner_evenly_with_the_tips_on_the_ground()
    {
        _cage.Object.SetActive(true);
        _game.Run(seconds: 8);
        _cage.Command(EventSwordCage.ActiveElectricCageCommand);
        var center = Partner.Instance.Transform.Position;
        var spokes = Array.ConvertAll(_cage._Swords, sword => sword._Tip.Position - center);
        Assert.All(spokes, spoke => Assert.Equal(2, spoke.Length(), tolerance: 0.05f));
        Assert.All(spokes.Zip(spokes.Skip(1)), pair => Assert.Equal(45, Maths.Angle(pair.First, pair.Second), tolerance: 5f));
        Assert.True(_cage._CageEffect.Object.Active);
        Assert.Equal(center, _cage._CageEffect.Transform.Position);
    }

    void Throw() => _throwing.Play(_summoner, new BossTigerFormationThrowingSwords.FormationParam { SwordList = _list });

    void RunFormation(Func<bool> until) => _game.RunUntil(() =>
    {
        _throwing.UpdateFormation();
        return until();
    }, seconds: 20);
}
