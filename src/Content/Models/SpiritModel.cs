namespace Content;

/// <summary>The spirits of the three elements, ready for the pools of a map.</summary>
public static class SpiritModel
{
    /// <summary>A little more than the ball that feels its way ahead, so that it touches what that one stops at.</summary>
    const float Radius = 0.05f;

    /// <summary>Seconds for which sparks may fly where it has struck.</summary>
    const float Linger = 1;

    static readonly Template[] Templates = [.. Enum.GetValues<Spirit.SpiritType>().Select(e => new Template($"Spirit{e}", o => Build(o, e)))];

    /// <summary>What every map needs in which there are chargers.</summary>
    public static SpiritPoolManager BuildPools(SceneObject o) => o.Add<SpiritPoolManager>(p => p._PoolOrders =
        [.. Templates.Select((t, i) => new SpiritPoolManager.SpiritOrder((Spirit.SpiritType)i, t, PoolCount: 4, MaxInvokedCount: 3))]);

    static void Build(SceneObject o, Spirit.SpiritType element)
    {
        o.Layer = Const.LayerSpirit;
        o.Add<Body>(b => (b.UseGravity, b.Mass) = (false, 0.01f));
        var collider = o.Add<SphereCollider>(c => c.Radius = Radius);
        var hit = o.Child("Hit");
        hit.SetActive(false);
        o.Add<Spirit>(s =>
        {
            s._Type = element;
            s._Colliders = [collider];
            s._InvokeState = hit;
            (s._BulletLv1State, s._BulletLv2State) = (o.Child("Lv1"), o.Child("Lv2"));
            // One short push.
            s._ReleaseController = o.Add<SpiritReleaseController>(r => (r._Spirit, r._PushForce, r._Duration) = (s, 40, 0.02f));
            s._Fsm = o.Add<StateMachine>(m => BuildMachine(m, hit));
        });
    }

    static void BuildMachine(StateMachine m, SceneObject hit)
    {
        m.Enabled = false;
        m.State("Fly", new AdvancedCollisionEvent { SendEvent = "HIT" }, new AdvancedCollisionEvent { Collision = ContactKind.Stay, SendEvent = "HIT" })
            .On("HIT", "Hit").On("FADE_OUT", "Fade");
        m.State("Hit",
            new ActivateObject { Object = hit },
            new SetValue<SceneObject?> { Variable = m.Var<SceneObject?>("InvokedObject"), Value = hit },
            new InvokeSpirit { PostInvokeSuppressedEvent = "SUPPRESSED" }).Then("Linger").On("SUPPRESSED", "End");
        m.State("Linger", new WaitTime { Seconds = Linger }).Then("End");
        m.State("End", new DestroySpirit());
        m.State("Fade");
    }
}
