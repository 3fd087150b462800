namespace Game;

/// <summary>Runs a look-at solver after animation. This object's forward direction is the rest direction of the bones.</summary>
[Runs(In = Phase.Agents, Order = -LateOrder.LookAt, Late = LateOrder.LookAt)]
public sealed class AdvancedLookAtIK : IKSolver
{
    public readonly IKSolverAdvancedLookAt solver = new();
    public bool DebugLog;

    protected override void Wake()
    {
        solver.ResetWeights();
        if (!solver.initiated) solver.Initiate(Transform);
    }

    protected override void Solve()
    {
        if (!solver.initiated || !solver.HasWeight) return;

        foreach (var bone in solver.GetPoints()) StoreLocalState(bone.transform);
        solver.Update();
    }
}
