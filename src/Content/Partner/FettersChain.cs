namespace Content;

/// <summary>The simulated chain between the fetters and the partner's ankle: a row of small bodies on ball joints.</summary>
static class FettersChain
{
    const int LinkCount = 6;
    const float LinkLength = 0.22f;
    const float LinkRadius = 0.03f;

    static readonly Vector3 HalfLink = Vector3.UnitZ * LinkLength / 2;

    public static void Build(Fetters fetters, Vector3 anchorOnFetters)
    {
        var anchor = fetters.Object.Child("ChainAnchor", a => a.Transform.LocalPosition = anchorOnFetters);
        // Not a child of the fetters: a parent that moves would teleport the links.
        var root = SceneObject.Create("Chain", scene: fetters.Object.Scene);
        var previous = AddAnchorBody(anchor);
        for (var i = 0; i < LinkCount; i++)
        {
            var link = root.Child($"Link{i}", l => BuildLink(l, previous, connectedAnchor: i == 0 ? Vector3.Zero : HalfLink));
            if (i == 0) fetters._ConnectedChainJoint = link.Get<Joint>();
            previous = link.Get<Body>()!;
        }
        fetters._ChainRoot = root.Transform;
    }

    /// <summary>Adds the joint that ties the last link to a bone.</summary>
    public static Joint AddEndJoint(Transform bone)
    {
        var end = bone.Object.Child("ChainEnd");
        AddAnchorBody(end);
        return end.Add(new BallJoint { ConnectedAnchor = HalfLink });
    }

    /// <summary>Both ends are kinematic, so the chain follows her and the fetters but never pulls at them.</summary>
    static Body AddAnchorBody(SceneObject o) => o.Add(new Body { IsKinematic = true });

    static void BuildLink(SceneObject o, Body previous, Vector3 connectedAnchor)
    {
        o.Layer = Layers.IndexOf("Chain");
        o.Add(new CapsuleCollider { Radius = LinkRadius, Height = LinkLength, Axis = Axis.Z });
        o.Add(new Body { Mass = 0.2f, Drag = 2, AngularDrag = 6 });
        o.Add(new BallJoint { ConnectedBody = previous, Anchor = -HalfLink, ConnectedAnchor = connectedAnchor });
    }
}
