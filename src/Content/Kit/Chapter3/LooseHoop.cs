using static Content.Kit;
using static Game.Spirit;

namespace Content;

public static class LooseHoopPiece
{
    /// <summary>A changing hoop on a basket that the magnet can carry. It stays upright and turns to the player.</summary>
    public static SceneObject LooseHoop(this Kit kit, Vector3 at, float height, SpiritType from, SpiritType to, float radius) =>
        kit.Put("LooseHoop", at, 0, o =>
        {
            AddSolidBox(o, new Vector3(0, 0.35f, 0), new Vector3(0.9f, 0.7f, 0.9f));
            kit.MakeGrabbable(o, mass: 10, "HoopBasket", m => m
                .Paper(Palette.Wood * 1.3f).Lathe(8, new(0.4f, 0), new(0.54f, 0.3f), new(0.42f, 0.7f))
                .Lacquer(Palette.Gold).At(0, 0.22f, 0).Prism(8, 0.56f, 0.16f, 0.03f));
            o.Get<Body>()!.Freeze = Freeze.Rotation;

            // The hoop follows the basket instead of being its child, so that it can turn while the body's rotation is frozen.
            var vane = kit.Put("HoopVane", at, 0, v => v.Add(new Vane { Foot = o.Transform }));
            new Kit(vane, kit.Palette).ChangingHoop(Vector3.UnitY * height, yaw: 0, from, to, radius);
        });

    sealed class Vane : Component
    {
        public Transform Foot = null!;

        protected override void LateStep()
        {
            Transform.Position = Foot.Position;
            if ((Foot.Position - Player.Instance.Transform.Position).Flat() is var away && away.Length() > 0.1f)
                Transform.Forward = away;
        }
    }
}
