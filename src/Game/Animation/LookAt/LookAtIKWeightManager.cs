/*
 * Holds one blend slot per solver weight, and Step moves each weight from its start value towards
 * a goal every frame. StartOverwriteWeights gives the slots chosen by a bit mask a new goal, and
 * AllRevertDefaultWeightValues sends those still tagged with a state's hash back to the solver's
 * initial weights; both go through StartBlend. Wake must run first, because it fetches the solver,
 * and without one the other methods change no weight.
 */
using PartWeight = Game.IKSolverAdvancedLookAt.PartWeight;

namespace Game;

/// <summary>Blends the look-at solver's six part weights to the values that animator states ask for, and back.</summary>
public sealed class LookAtIKWeightManager : Component
{
    public sealed class OverwriteInfo
    {
        /// <summary>Bit i selects <see cref="PartWeight"/> i.</summary>
        [Flags]
        public enum OverwritePartsFlag
        {
            None = 0, EyesWeightX = 1, EyesWeightY = 2, HeadWeightX = 4, HeadWeightY = 8, BodyWeightX = 16, BodyWeightY = 32,
            EyesWeightXY = 3, HeadWeightXY = 12, BodyWeightXY = 48, All = 63,
        }

        public enum OverwriteOperation { MotionCurve, AlwaysZero, None, Value }

        public OverwritePartsFlag PartsFlag;
        public OverwriteOperation Operation;
        /// <summary>
        /// In seconds; at zero or below, the first Step that runs the blend reaches the goal.
        /// </summary>
        public float BlendTime = 0.5f;
        public float OverwriteValue;
    }

    struct Blend
    {
        public OverwriteInfo.OverwriteOperation Operation;
        public int StateHash, LayerIndex;
        public float Elapsed, Duration, StartWeight, Value;
        /// <summary>
        /// The weight Step last wrote, or null before its first write; StartBlend needs it to start
        /// without a jump.
        /// </summary>
        public float? LastWeight;
    }

    public IKManager _IKManager = null!;
    public Animator _Animator = null!;

    readonly Blend[] _blends = new Blend[IKSolverAdvancedLookAt.PartWeightCount];
    IKSolverAdvancedLookAt? _solver;

    public void StartOverwriteWeights(OverwriteInfo info, int stateHash, int layerIndex, bool startCurrent)
    {
        if (info.PartsFlag == OverwriteInfo.OverwritePartsFlag.None) Log.Error("上書きする部位を選択してください。");
        else if (_solver == null) Log.Warning("BlendInfosの初期化がされていません。上書きをスキップします。");
        if (_solver == null) return;

        for (var i = 0; i < _blends.Length; i++)
        {
            // The shift binds tighter than the mask: HeadWeightXY is 12, so slots 2 and 3 pass and
            // the others keep their blends.
            if (((int)info.PartsFlag & 1 << i) == 0) continue;
            StartBlend(i, info.Operation, info.BlendTime, stateHash, layerIndex, startCurrent);
            _blends[i].Value = info.OverwriteValue;
        }
    }

    /// <summary>Blends back the weights that this state set and no later state has taken over.</summary>
    public void AllRevertDefaultWeightValues(float blendTime, int stateHash, int layerIndex)
    {
        if (_solver == null)
        {
            Log.Warning("BlendInfosの初期化がされていません。Revertをスキップします。");
            return;
        }
        // Slots are matched by state hash alone; the layer is not compared.
        for (var i = 0; i < _blends.Length; i++)
            if (_blends[i].StateHash == stateHash)
                StartBlend(i, OverwriteInfo.OverwriteOperation.None, blendTime, stateHash, layerIndex, startCurrent: true);
    }

    /// <summary>
    /// Leaves the blends alone, so the next Step goes on writing their weights.
    /// </summary>
    public void ResetWeights() => _solver?.ResetWeights();

    protected override void Wake()
    {
        _solver = _IKManager.LookAtIK?.solver;
        // A zeroed Blend would mean MotionCurve, the enum's first member. None with no duration
        // makes Step hold the initial weights until an overwrite starts.
        Array.Fill(_blends, new Blend { Operation = OverwriteInfo.OverwriteOperation.None });
    }

    protected override void Step()
    {
        if (_solver == null) return;
        for (var i = 0; i < _blends.Length; i++)
        {
            ref var blend = ref _blends[i];
            var isCurve = blend.Operation == OverwriteInfo.OverwriteOperation.MotionCurve;
            // A curve slot pauses while its state is not the layer's current one: neither its
            // timer nor its weight moves, so the blend time is not used up before the state plays.
            if (isCurve && _Animator.Current(blend.LayerIndex).FullPath != blend.StateHash) continue;

            blend.Elapsed += Clock.Delta;
            var progress = blend.Duration > 0 ? blend.Elapsed / blend.Duration : 1;
            blend.LastWeight = _solver.Weight((PartWeight)i) = Maths.Lerp(blend.StartWeight, Goal(blend, (PartWeight)i), progress);
        }
    }

    void StartBlend(int slot, OverwriteInfo.OverwriteOperation operation, float duration, int stateHash, int layerIndex, bool startCurrent)
    {
        ref var blend = ref _blends[slot];
        // Falls back to the initial weight when the caller does not want the current one, or when
        // Step has written none yet.
        blend.StartWeight = (startCurrent ? blend.LastWeight : null) ?? _solver!.InitialWeight((PartWeight)slot);
        blend.Operation = operation;
        blend.Duration = duration;
        blend.StateHash = stateHash;
        blend.LayerIndex = layerIndex;
        blend.Elapsed = 0;
    }

    float Goal(in Blend blend, PartWeight part) => blend.Operation switch
    {
        OverwriteInfo.OverwriteOperation.Value => blend.Value,
        OverwriteInfo.OverwriteOperation.AlwaysZero => 0,
        OverwriteInfo.OverwriteOperation.MotionCurve => _solver!.InitialWeight(part) * Maths.Clamp01(LocatorChannel(part)),
        _ => _solver!.InitialWeight(part),
    };

    /// <summary>Clips key the weight curves on the locator's position (1 cm is full weight) and scale.</summary>
    float LocatorChannel(PartWeight part) => _IKManager.LookAtWeightLocator is not { } locator ? 1 : part switch
    {
        PartWeight.EyesWeightX => locator.LocalPosition.X * -100,
        PartWeight.EyesWeightY => locator.LocalPosition.Y * 100,
        PartWeight.HeadWeightX => locator.LocalPosition.Z * 100,
        PartWeight.HeadWeightY => locator.LocalScale.X,
        PartWeight.BodyWeightX => locator.LocalScale.Y,
        _ => locator.LocalScale.Z,
    };
}
