using Content;

namespace Tests;

/// <summary>Fixture: a player holding both devices, with helpers that place targets in front of the hands.</summary>
sealed class HandRoom : IDisposable
{
    public const HandDevice.Functions Everything = (HandDevice.Functions)(-1);

    public readonly GameDriver Game = Gym.Play(scene =>
    {
        var map = scene.GetAll<Map>()[0]._MapSettings;
        map.SpiritPoolManager = SpiritModel.BuildPools(scene.Create("Spirits"));
        map.PartnerEntryPoint = scene.Create("Aside", o => o.Transform.Position = new Vector3(-15, 0, -15)).Transform;
    });

    public HandRoom()
    {
        Game.Head.MoveTo(new Vector3(0, 1.6f, 0), Quaternion.Identity);
        Game.LeftHand.MoveTo(new Vector3(-0.3f, 1.3f, 0.3f), Quaternion.Identity).Hold(Button.Grip);
        Game.RightHand.MoveTo(new Vector3(0.3f, 1.3f, 0.3f), Quaternion.Identity).Hold(Button.Grip);
        SoundManager.Instance.SetEnableNonUISounds(true);
        foreach (var hand in (HandDevice[])[Left, Right]) hand.EnableHoldDeviceWithHandTrigger(true);
        Player.Instance.SetPlayerFunctionMask(Everything);
        Game.Step(10);
    }

    public HandDevice Left => Player.Instance._LeftHandDevice!;
    public HandDevice Right => Player.Instance._RightHandDevice!;

    /// <summary>The right hand's current target.</summary>
    public Pointable? Aimed => Right.Pointer.CurrentPointable;

    public void Pause(bool on) => Framework.Instance.SetPause(on, Framework.PauseType.General);

    /// <summary>Places a 0.5 m plate at a distance ahead; the default x is in line with the right hand.</summary>
    public SceneObject Put(float distance, string layer = "Pointable", float x = 0.3f, string tag = "",
        Action<SceneObject>? build = null) =>
        SceneObject.Create($"At {distance}", o =>
        {
            o.Transform.Position = new Vector3(x, 1.3f, 0.3f + distance);
            o.Layer = Layers.IndexOf(layer);
            o.Tag = tag;
            o.Add(new BoxCollider { Size = new Vector3(0.5f, 0.5f, 0.1f) });
            build?.Invoke(o);
        });

    public T Put<T>(float distance, string layer = "Pointable", float x = 0.3f, Action<T>? set = null) where T : Component, new() =>
        Put(distance, layer, x, build: o => o.Add(set)).Get<T>()!;

    /// <summary>Places a charger four metres ahead.</summary>
    public Charger PutCharger(Spirit.SpiritType element, float x) => Put<Charger>(4, x: x, set: c =>
    {
        c._SpiritType = element;
        c._Collider = c.Get<Collider>();
    });

    /// <summary>Aims the right hand at an object and presses the trigger.</summary>
    public void Press(SceneObject target)
    {
        Game.RightHand.AimAt(target);
        Game.Step(2);
        Game.RightHand.Press(Button.Trigger);
    }

    public void Dispose() => Game.Dispose();
}
