namespace Game;

/// <summary>
/// Turns spine, head and eyes towards a look point each. Every part has a horizontal (X) and a vertical (Y) weight, rates that limit
/// looking up and down, and a clamp that fades the effect out for points far behind.
/// </summary>
public sealed class IKSolverAdvancedLookAt
{
    /// <summary>The six part weights, as an index.</summary>
    public enum PartWeight { EyesWeightX, EyesWeightY, HeadWeightX, HeadWeightY, BodyWeightX, BodyWeightY }

    public sealed class LookAtBone(Transform transform)
    {
        public readonly Transform transform = transform;

        /// <summary>The character's forward direction in the bone's space.</summary>
        public Vector3 axis = Vector3.UnitZ;

        public Vector3 forward => transform.DirectionToWorld(axis);

        public void Initiate(Transform root) => axis = transform.DirectionToLocal(root.Forward);
        public void AdjustAxisHorizontally() => axis = axis.Flat().Normalized();

        public Vector3 DirectionCalcWeight(Vector3 direction, float weightH, float weightV) =>
            forward + (direction - forward) * new Vector3(weightH, weightV, weightH);

        public void LookAt(Vector3 direction, float weightH, float weightV) =>
            transform.Rotation = Maths.FromTo(forward, DirectionCalcWeight(direction, weightH, weightV)) * transform.Rotation;
    }

    public const int PartWeightCount = 6;

    /// <summary>Parent first.</summary>
    public LookAtBone[] spine = [];
    public LookAtBone? head;
    public LookAtBone[] eyes = [];

    public float IKPositionWeight = 1;
    public Vector3 bodyIKPosition, headIKPosition, eyesIKPosition;
    public float bodyIKPositionWeight = 1, headIKPositionWeight = 1, eyesIKPositionWeight = 1;
    public float bodyWeightX = 0.5f, bodyWeightY = 0.5f, headWeightX = 0.5f, headWeightY = 0.5f, eyesWeightX = 1, eyesWeightY = 1;

    /// <summary>0 is no clamp; 1 freezes the part.</summary>
    public float clampWeightBody = 0.5f, clampWeightHead = 0.5f, clampWeightEyes = 0.5f;
    public float bodyLookUpRate = 1, bodyLookDownRate = 1, headLookUpRate = 1, headLookDownRate = 1;
    public float eyesLookUpRate = 1, eyesLookDownRate = 1;
    public int clampSmoothing = 2;

    /// <summary>Each bone's share of the rotation, from the first spine bone (0) to the last (1).</summary>
    public Curve spineWeightCurve = Curve.Ease(0, 0.3f, 1, 1);
    public Vector3 spineTargetOffset;
    public bool adjustEyeAxis;

    /// <summary>Writes the gaze direction to two animator floats instead of rotating the eye bones.</summary>
    public bool useAnimator;
    public Animator? animator;
    public string? eyeHorizontalAxisParamName, eyeVerticalAxisParamName;

    float[]? _initialWeights;
    LookAtBone[] _points = [];

    public bool initiated { get; private set; }
    public bool HasWeight => IKPositionWeight > 0 && (bodyIKPositionWeight > 0 || headIKPositionWeight > 0 || eyesIKPositionWeight > 0);

    public ref float Weight(PartWeight part)
    {
        switch (part)
        {
            case PartWeight.EyesWeightX: return ref eyesWeightX;
            case PartWeight.EyesWeightY: return ref eyesWeightY;
            case PartWeight.HeadWeightX: return ref headWeightX;
            case PartWeight.HeadWeightY: return ref headWeightY;
            case PartWeight.BodyWeightX: return ref bodyWeightX;
            default: return ref bodyWeightY;
        }
    }

    /// <summary>The authored value of a weight.</summary>
    public float InitialWeight(PartWeight part) => _initialWeights?[(int)part] ?? Weight(part);

    /// <summary>Captures the current part weights as the authored ones.</summary>
    public void InitializeWeights() => _initialWeights = [.. Enum.GetValues<PartWeight>().Select(part => Weight(part))];

    /// <summary>Restores the authored part weights; the first call captures them.</summary>
    public void ResetWeights()
    {
        if (_initialWeights == null) InitializeWeights();
        else for (var i = 0; i < PartWeightCount; i++) Weight((PartWeight)i) = _initialWeights[i];
    }

    /// <summary>Sets the bones, which must face along the root's forward direction now. Returns false for an invalid chain.</summary>
    public bool SetChain(Transform[]? spine, Transform? head, Transform[]? eyes, Transform root)
    {
        this.spine = [.. (spine ?? []).Select(bone => new LookAtBone(bone))];
        this.head = head == null ? null : new LookAtBone(head);
        this.eyes = [.. (eyes ?? []).Select(bone => new LookAtBone(bone))];
        Initiate(root);
        return initiated;
    }

    public void Initiate(Transform root)
    {
        var error = Validate();
        initiated = error == null;
        if (error != null)
        {
            Log.Warning(error);
            return;
        }
        _points = head == null ? [.. spine, .. eyes] : [.. spine, .. eyes, head];
        foreach (var bone in _points) bone.Initiate(root);
        if (adjustEyeAxis)
            foreach (var eye in eyes) eye.AdjustAxisHorizontally();

        var ahead = root.Forward * 3;
        if (spine.Length > 0) bodyIKPosition = spine[^1].transform.Position + ahead;
        headIKPosition = eyesIKPosition = _points[^1].transform.Position + ahead;
    }

    /// <summary>The spine, the eyes, then the head.</summary>
    public ReadOnlySpan<LookAtBone> GetPoints() => _points;
    public LookAtBone? GetPoint(Transform t) => Array.Find(_points, bone => bone.transform == t);

    public void SetLookPoints(SmoothLookAt.PartsFloat weight, SmoothLookAt.PartsVector3 point)
    {
        (bodyIKPositionWeight, headIKPositionWeight, eyesIKPositionWeight) = weight;
        (bodyIKPosition, headIKPosition, eyesIKPosition) = point;
    }

    public void Update()
    {
        if (spine.Length > 0) SolveSpine(Maths.Clamp01(bodyIKPositionWeight));
        if (head != null) SolveHead(head, Maths.Clamp01(headIKPositionWeight));
        if (eyes.Length == 0 || (eyesWeightX <= 0 && eyesWeightY <= 0)) return;

        var weight = Maths.Clamp01(eyesIKPositionWeight);
        if (!useAnimator || animator == null) SolveEyes(weight);
        else if (head != null) WriteEyeParameters(animator, head, weight);
    }

    string? Validate()
    {
        const string Failure = " Can't initiate solver.";
        if (spine.Any(bone => bone.transform.Alive() == null)) return "IKSolverAdvancedLookAt spine setup is invalid." + Failure;
        if (head != null && head.transform.Alive() == null) return "IKSolverAdvancedLookAt head transform is null." + Failure;
        if (eyes.Any(bone => bone.transform.Alive() == null) || (spine.Length == 0 && head == null && eyes.Length == 0))
            return "IKSolverAdvancedLookAt eyes setup is invalid." + Failure;
        return (Duplicate(spine) ?? Duplicate(eyes)) is { } twice
            ? $"{twice.Object.Name} is represented multiple times in a single IK chain.{Failure}"
            : null;

        static Transform? Duplicate(LookAtBone[] bones) => bones.GroupBy(b => b.transform).FirstOrDefault(g => g.Count() > 1)?.Key;
    }

    void SolveSpine(float weight)
    {
        var from = spine[0].forward;
        var to = (bodyIKPosition + spineTargetOffset - spine[^1].transform.Position).Normalized();
        var share = Limit(from, ref to, clampWeightBody, bodyLookUpRate, bodyLookDownRate);
        for (var i = 0; i < spine.Length; i++)
        {
            var boneShare = spine.Length == 1 ? share : share * spineWeightCurve.At(i / (spine.Length - 1f));
            spine[i].LookAt(Maths.SlerpVector(from, to, boneShare), bodyWeightX * weight, bodyWeightY * weight);
        }
    }

    void SolveHead(LookAtBone bone, float weight)
    {
        var from = spine.Length > 0 ? spine[^1].forward : bone.forward;
        var direction = Direction(bone, from, headIKPosition, clampWeightHead, headLookUpRate, headLookDownRate);
        bone.LookAt(direction, headWeightX * weight, headWeightY * weight);
    }

    void SolveEyes(float weight)
    {
        foreach (var eye in eyes)
        {
            var direction = Direction(eye, (head ?? eye).forward, eyesIKPosition, clampWeightEyes, eyesLookUpRate, eyesLookDownRate);
            eye.LookAt(direction, eyesWeightX * weight, eyesWeightY * weight);
        }
    }

    void WriteEyeParameters(Animator target, LookAtBone headBone, float weight)
    {
        var sum = Vector3.Zero;
        foreach (var eye in eyes)
        {
            var direction = Direction(eye, headBone.forward, eyesIKPosition, clamp: 0, lookUpRate: 1, lookDownRate: 1);
            sum += eye.DirectionCalcWeight(direction, eyesWeightX * weight, eyesWeightY * weight);
        }
        var gaze = headBone.transform.DirectionToLocal(sum / eyes.Length);
        target.SetFloat(eyeHorizontalAxisParamName, gaze.X);
        target.SetFloat(eyeVerticalAxisParamName, gaze.Y);
    }

    Vector3 Direction(LookAtBone bone, Vector3 from, Vector3 point, float clamp, float lookUpRate, float lookDownRate)
    {
        var to = (point - bone.transform.Position).Normalized();
        var share = Limit(from, ref to, clamp, lookUpRate, lookDownRate);
        return Maths.SlerpVector(from, to, share);
    }

    /// <summary>Applies the vertical limits to the target direction, and returns the share of the turn that the clamp allows.</summary>
    float Limit(Vector3 from, ref Vector3 to, float clamp, float lookUpRate, float lookDownRate)
    {
        if (clamp >= 1) return 0;

        var rise = to.Y - from.Y;
        to.Y = from.Y + rise * (rise > 0 ? lookUpRate : lookDownRate);
        var alignment = 1 - Maths.Angle(from, to) / 180;
        if (Maths.Approximately(alignment, 1)) return 0;
        if (clamp <= 0) return 1;

        var fade = Maths.Clamp01(alignment / clamp);
        for (var i = 0; i < clampSmoothing; i++) fade = MathF.Sin(fade * MathF.PI / 2);
        return Maths.Clamp01(1 - (clamp - alignment) / (1 - alignment)) * fade;
    }
}
