namespace Content;

/// <summary>The collision layers and their matrix. A layer's number is its row index.</summary>
public sealed class LayerSO : SODictionary<LayerSO.Data>
{
    public sealed class Data
    {
        public string Id = "";

        /// <summary>Each colliding pair is listed in the earlier layer's row.</summary>
        [Names(Named.Layer)] public string[] Meets = [];
    }

    public override string GetId(Data row) => row.Id;

    public void Apply()
    {
        for (var layer = 0; layer < List.Count; layer++) Layers.Define(layer, List[layer].Id);
        for (var a = 0; a < List.Count; a++)
            for (var b = a; b < List.Count; b++)
                Layers.SetCollision(a, b, List[a].Meets.Contains(List[b].Id));
    }
}
