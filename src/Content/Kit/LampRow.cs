namespace Content;

/// <summary>Lamps that a cut-scene lights and puts out.</summary>
public sealed class LampRow : EventObject
{
    public SceneObject[] Lamps = [];

    public override void Command(string command)
    {
        if (command is not ("LIGHT" or "DOUSE")) Log.Error($"{this} does not know the order \"{command}\".");
        foreach (var lamp in Lamps) lamp.Get<GimmickActivator>()!.SetActivateFSM(command == "LIGHT");
    }
}
