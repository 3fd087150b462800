namespace Content;

/// <summary>The layers that colliders lie on. A layer's number is its place in the table.</summary>
public sealed class LayerSO : SODictionary<LayerSO.Data>
{
    public sealed class Data
    {
        public string Id = "";

        /// <summary>Each pair that meets stands in the earlier one's row.</summary>
        [Names(Named.Layer)] public string[] Meets = [];
    }

    public override string GetId(Data row) => row.Id;

    public void Apply()
    {
        for (var layer = 0; layer < List.Count; layer++) Layers.Define(layer, List[layer].Id);
        for (var a = 0; a < List.Count; a++)
            for (var b = a; b < List.Count; b++)
                Layers.SetMeet(a, b, List[a].Meets.Contains(List[b].Id));
    }
}
