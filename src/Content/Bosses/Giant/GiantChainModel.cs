namespace Content;

/// <summary>A chain of rigid bodies that hangs from an end of the Giant's yoke, with a padlock as its last link.</summary>
static class GiantChainModel
{
    const int LinkCount = 6;
    const float Pitch = 0.95f;

    static readonly Vector3 Top = new(0, Pitch / 2, 0), Upright = new(90, 0, 0);

    /// <summary>Returns the chain and the joint that it hangs from, which the Giant connects when it wakes.</summary>
    public static (BossGiantChain Chain, Joint Anchor) Build(Kit kit, Transform yoke, int side)
    {
        var hook = yoke.Object.Child("Hook", h => h.Transform.LocalPosition = new(side * GiantBody.YokeHalfWidth, 0.3f, 0));
        hook.Add(new Body { IsKinematic = true });
        var anchor = hook.Add(new BallJoint { ConnectedAnchor = Top });

        var o = kit.Put("GiantChain", default);
        var bodies = new Body[LinkCount];
        var parts = new BossGiantChain.ChainParts[LinkCount];
        for (var i = 0; i < LinkCount; i++)
        {
            var link = o.Child("Link");
            link.Layer = Layers.IndexOf("Chain");
            link.Transform.SetPose(hook.Transform.Position - Top * (2 * i + 1), Maths.Euler(0, (i + 1) % 2 * 90, 0));
            var collider = link.Add(new SphereCollider { Radius = Pitch / 2 });
            bodies[i] = link.Add(new Body { Mass = 5, Drag = 3, AngularDrag = 6, SleepThreshold = 0 });
            if (i > 0) link.Add(new BallJoint { ConnectedBody = bodies[i - 1], Anchor = Top, ConnectedAnchor = -Top });
            var renderer = i < LinkCount - 1 ? kit.AddSharedMesh(link, "GiantLink", AddLink)
                : kit.AddSharedMesh(link, "Padlock", AddPadlock);
            parts[i] = new(collider, BossBuilder.AddDissolve(renderer, scraps: null));
        }
        var chain = o.Add(new BossGiantChain
        {
            _ChainTail = bodies[0],
            _ChainHead = bodies[^1],
            _ChainPartsList = parts,
            _ChainSE = "SE_BOSS_02_CHAIN_[01-03]",
            _SoundAgent = bodies[^1].Object.Add<SoundAgent>(),
        });
        return (chain, anchor);
    }

    static void AddLink(MeshBuilder m) => m.Lacquer(GiantBody.Stone * 0.8f).At(0, 0, 0, Upright).Link(1.35f, 0.8f, 0.22f);

    static void AddPadlock(MeshBuilder m)
    {
        AddLink(m);
        m.Lacquer(Palette.Gold).At(0, -0.75f, 0).Box(new Vector3(1.5f, 1.25f, 0.6f), 0.18f);
        m.Lacquer(Palette.Ink).At(0, -0.75f, 0).Box(new Vector3(0.2f, 0.55f, 0.66f), 0.04f);
    }
}
