namespace Content;

public static class KeeperPiece
{
    /// <summary>A keeper of the yards: a figure that can walk and look at things. Its animator is on the child "Model".</summary>
    public static SceneObject Keeper(this Kit kit, Vector3 at, float yaw, AnimatorController controller, string name = "Keeper") =>
        kit.Put(name, at, yaw, o =>
        {
            o.Add<NavAgent>();
            var model = o.Child("Model");
            var animator = Figure.Add(model, FigureOutfit.Keeper);
            animator.Controller = controller;
            o.Add(new LookAtSystem { _IKManager = FigureRig.Add(model) });
            o.Add(new NPC { _Animator = animator });
        });
}
