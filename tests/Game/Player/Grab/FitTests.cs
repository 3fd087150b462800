using Content;

namespace Tests;

public sealed class FitTests : IDisposable
{
    readonly MagnetYard _yard = new();
    readonly List<string> _events = [];
    readonly FitGrabbable _socket;

    public FitTests() => _socket = SceneObject.Create("Socket", o =>
    {
        o.Transform.Position = new(0, 0, 4);
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = o.Add(new BoxCollider { Size = new(3), Center = Vector3.UnitY, IsTrigger = true }),
            _FitTargetName = "Crate",
            _OnPreFitEvent = () => _events.Add("begins"),
            _OnPostFitEvent = () => _events.Add("lies"),
            _OnEndFitEvent = () => _events.Add("ends"),
            _OnFittedRemoved = () => _events.Add("taken"),
        });
    }).Get<FitGrabbable>()!;

    public void Dispose() => _yard.Dispose();

    [Fact]
    public void A_crate_released_in_a_socket_is_fitted_until_it_is_grabbed_again()
    {
        var crate = _yard.Take(_yard.Crate(new(4, 0, 4)));
        _yard.Swing(crate, 0, 12);
        _yard.Watch(crate, 2);
        Assert.Empty(_events);
        Assert.True(crate.IsBeingGrabbed && (crate.Transform.Position - _socket.Transform.Position).Flat().Length() > 0.3f);

        _yard.LetGo();
        Assert.Equal(["begins"], _events);
        Assert.True(crate.IsFitting && _socket.CurrentGrabbable == crate);
        _yard.Game.Run(seconds: 2);
        Assert.Equal(["begins", "lies", "ends"], _events);
        Assert.Equal(0, (crate.Transform.Position - _socket.Transform.Position).Flat().Length(), 0.05f);
        Assert.True(_socket.IsFitted(crate) && crate._Rigidbody.UseGravity);

        _yard.Take(crate);
        Assert.Equal("taken", _events[^1]);
        _yard.LetGo();
        Assert.Equal("begins", _events[^1]);
        _yard.Take(crate);
        Assert.Equal("ends", _events[^1]);
        _yard.Game.Run(seconds: 2);
        Assert.False(_socket.IsFitted(crate));
    }

    [Fact]
    public void Only_matching_objects_fit_and_a_pooled_one_frees_the_socket()
    {
        _yard.Block(new(0, 0, 4));
        _yard.Game.Run(seconds: 1);
        Assert.Empty(_events);

        var crate = _yard.Crate(new(0, 1.5f, 4));
        crate.SetIgnoreFitting(true);
        _yard.Game.Run(seconds: 1);
        Assert.Empty(_events);
        crate.SetIgnoreFitting(false);
        _yard.Game.Run(seconds: 2);
        Assert.True(_socket.IsFitted(crate));

        // Simulates a return to the pool and reuse.
        crate.Object.SetActive(false);
        _yard.Game.Step(2);
        crate.Object.SetActive(true);
        _yard.Game.Run(seconds: 2);
        Assert.Equal(2, _events.Count(t => t == "lies"));
    }

    [Theory]
    [InlineData("drawn into the socket")]
    [InlineData("held")]
    [InlineData("lifted")]
    public void A_crate_stays_where_it_is_teleported_whatever_was_moving_it(string state)
    {
        var crate = _yard.Crate(new(state == "drawn into the socket" ? 1 : 4, 0, 4.4f));
        if (state == "held") _yard.Take(crate);
        if (state == "lifted")
        {
            var hit = new Collision { Own = crate.Object.GetInChildren<Collider>()!, Other = _socket._MyTriggerCollider! };
            var target = crate.Object.Add(new SpiritCollisionController { _Rigidbody = crate.Rigidbody, _EnableWindLv2Settings = true });
            target.InvokeSpiritEvent(new(Spirit.SpiritType.Wind, true, Vector3.UnitY, default, 1, hit));
        }
        _yard.Game.Run(seconds: 0.3f);
        Assert.Equal((state == "held", state == "drawn into the socket"), (crate.IsBeingGrabbed, crate.IsFitting));

        var goal = new Vector3(-9, 0, 9);
        crate.Rigidbody.Teleport(goal, Quaternion.Identity);
        _yard.Game.Run(seconds: 2);
        Assert.Equal(0, Vector3.Distance(goal, crate.Transform.Position), 0.1f);
    }

    [Fact]
    public void A_portable_object_attaches_and_returns_to_its_original_parent()
    {
        var hand = SceneObject.Create("Hand").Transform;
        var belt = SceneObject.Create("Belt").Transform;
        var shelf = SceneObject.Create("Shelf").Transform;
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

        // Attaching cancels a detach requested in the same frame.
        bow.Attach(hand, Vector3.UnitY, Quaternion.Identity);
        bow.Detach(worldPositionStays: true);
        bow.Attach(belt, Vector3.Zero, Quaternion.Identity);
        _yard.Game.Step(2);
        Assert.True(bow.IsAttached && bow.Transform.Parent == belt);

        belt.Position = new(0, 5, 0);
        bow.Detach(worldPositionStays: true, rigidBodyOperation: PortableObject.RigidbodyOperation.KinematicOn);
        Assert.True(bow.IsAttached);
        _yard.Game.Step();
        Assert.Equal((shelf, new Vector3(0, 5, 0)), (bow.Transform.Parent, bow.Transform.Position));
        Assert.Equal((false, true), (bow.IsAttached, bow._Rigidbody.IsKinematic));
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
    public void A_locked_hand_follows_a_little_and_snaps_back_beyond_the_break_distance(float real, float shown)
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
