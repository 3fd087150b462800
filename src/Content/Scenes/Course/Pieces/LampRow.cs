namespace Content;

static class LampRowPiece
{
    /// <summary>A row of lamps that cut-scenes switch with the commands "LIGHT" and "DOUSE".</summary>
    public static LampRow LampRow(this Kit kit, Vector3 at, int count)
    {
        var row = kit.Within("Row", at);
        return row.Root.Add(new LampRow { Lamps = [.. Enumerable.Range(0, count).Select(i => row.Lamp(new(0.6f * i, 0, 0), 0.9f))] });
    }
}

/// <summary>Switches a row of lamps on commands from a cut-scene.</summary>
sealed class LampRow : EventObject
{
    public SceneObject[] Lamps = [];

    public override void Command(string command)
    {
        if (command is not ("LIGHT" or "DOUSE")) Log.Error($"{this} received the unknown command \"{command}\".");
        foreach (var lamp in Lamps) lamp.Get<GimmickActivator>()!.SetActivateFSM(command == "LIGHT");
    }
}
