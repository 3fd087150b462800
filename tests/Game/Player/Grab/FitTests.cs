using Content;

namespace Tests;

public sealed class FitTests : IDisposable
{
    readonly MagnetYard _yard = new();
    readonly List<string> _told = [];
    readonly FitGrabbable _place;

    public FitTests() => _place = SceneObject.Create("Place", o =>
    {
        o.Transform.Position = new(0, 0, 4);
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = o.Add(new BoxCollider { Size = new(3), Center = Vector3.UnitY, IsTrigger = true }),
            _FitTargetName = "Crate",
            _OnPreFitEvent = () => _told.Add("begins"),
            _OnPostFitEvent = () => _told.Add("lies"),
            _OnEndFitEvent = () => _told.Add("ends"),
            _OnFittedRemoved = () => _told.Add("taken"),
        });
    }).Get<FitGrabbable>()!;

    public void Dispose() => _yard.Dispose();

    [Fact]
    public void What_is_let_go_inside_is_drawn_into_place_until_it_is_taken_again()
    {
        var crate = _yard.Take(_yard.Crate(new(4, 0, 4)));
        _yard.Swing(crate, 0, 12);
        _yard.Watch(crate, 2);
        Assert.Empty(_told);
        Assert.True(crate.IsBeingGrabbed && (crate.Transform.Position - _place.Transform.Position).Flat().Length() > 0.3f);

        _yard.LetGo();
        Assert.Equal(["begins"], _told);
        Assert.True(crate.IsFitting && _place.CurrentGrabbable == crate);
        _yard.Game.Run(seconds: 2);
        Assert.Equal(["begins", "lies", "ends"], _told);
        Assert.Equal(0, (crate.Transform.Position - _place.Transform.Position).Flat().Length(), 0.05f);
        Assert.True(_place.IsFitted(crate) && crate._Rigidbody.UseGravity);

        _yard.Take(crate);
        Assert.Equal("taken", _told[^1]);
        _yard.LetGo();
        Assert.Equal("begins", _told[^1]);
        _yard.Take(crate);
        Assert.Equal("ends", _told[^1]);
        _yard.Game.Run(seconds: 2);
        Assert.False(_place.IsFitted(crate));
    }

    [Fact]
    public void Only_what_is_meant_for_it_fits_and_what_was_put_away_makes_room()
    {
        _yard.Block(new(0, 0, 4));
        _yard.Game.Run(seconds: 1);
        Assert.Empty(_told);

        var crate = _yard.Crate(new(0, 1.5f, 4));
        crate.SetIgnoreFitting(true);
        _yard.Game.Run(seconds: 1);
        Assert.Empty(_told);
        crate.SetIgnoreFitting(false);
        _yard.Game.Run(seconds: 2);
        Assert.True(_place.IsFitted(crate));

        // It goes back to its pool and comes again as another one.
        crate.Object.SetActive(false);
        _yard.Game.Step(2);
        crate.Object.SetActive(true);
        _yard.Game.Run(seconds: 2);
        Assert.Equal(2, _told.Count(t => t == "lies"));
    }

    [Fact]
    public void A_portable_thing_hangs_where_it_is_put_and_returns()
    {
        var (hand, belt, shelf) = (SceneObject.Create("Hand").Transform, SceneObject.Create("Belt").Transform, SceneObject.Create("Shelf").Transform);
        var bow = SceneObject.Create("Bow", o => o.Add(new PortableObject
        {
            _Rigidbody = o.Add(new Body { UseGravity = false }),
        }), shelf).Get<PortableObject>()!;
        bow.Transform.LocalPosition = Vector3.UnitX;

        bow.Attach(hand, Vector3.UnitY, Quaternion.Identity);
        bow.Attach(belt, Vector3.Zero, Quaternion.Identity);
        Assert.Equal((hand, true), (bow.Transform.Parent, bow._Rigidbody!.IsKinematic));
        bow.Detach(worldPositionStays: false);
        Assert.Equal((shelf, Vector3.UnitX, false), (bow.Transform.Parent, bow.Transform.LocalPosition, bow._Rigidbody.IsKinematic));

        // Taken down and hung up again in one frame, it stays up.
        bow.Attach(hand, Vector3.UnitY, Quaternion.Identity);
        bow.Detach(worldPositionStays: true);
        bow.Attach(belt, Vector3.Zero, Quaternion.Identity);
        _yard.Game.Step(2);
        Assert.True(bow.IsAttached && bow.Transform.Parent == belt);

        belt.Position = new(0, 5, 0);
        bow.Detach(worldPositionStays: true, rigidBodyOperation: PortableObject.RigidbodyOperation.KinematicOn);
        Assert.True(bow.IsAttached);
        _yard.Game.Step();
        Assert.Equal((false, shelf, new Vector3(0, 5, 0), true), (bow.IsAttached, bow.Transform.Parent, bow.Transform.Position, bow._Rigidbody.IsKinematic));
    }

    [Fact]
    public void A_portable_object_reattached_during_a_pending_detach_becomes_dynamic_again()
    {
        var hand = SceneObject.Create("Hand").Transform;
        var bow = SceneObject.Create("Bow", o => o.Add(new PortableObject { _Rigidbody = o.Add<Body>() })).Get<PortableObject>()!;
        for (var i = 0; i < 2; i++)
        {
            bow.Attach(hand, Vector3.UnitY, Quaternion.Identity);
            bow.Detach(worldPositionStays: true);
        }
        _yard.Game.Step();
        Assert.False(bow.IsAttached || bow._Rigidbody!.IsKinematic);
    }

    [Theory]
    [InlineData(0.05f, 0.05f)]
    [InlineData(0.2f, 0.15f)]
    [InlineData(0.28f, 0.15f)]
    [InlineData(0.4f, 0.4f)]
    public void A_locked_hand_gives_way_a_little_and_returns_when_the_real_one_is_too_far(float real, float shown)
    {
        var hand = SceneObject.Create("Hand").Transform;
        var locator = SceneObject.Create("Locator", o => o.Add<LockLocator>(), hand).Get<LockLocator>()!;
        Assert.False(locator.Object.Active);
        locator.Lock(hand, 0.1f, 0.2f, 0.3f);
        hand.Position = new(real, 0, 0);
        _yard.Game.Step();
        Assert.Equal(shown, locator.Transform.Position.X, 0.001f);
        locator.Unlock();
        Assert.Equal((Vector3.Zero, false), (locator.Transform.LocalPosition, locator.Object.Active));
    }
}
