using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>Reads what people write by hand. A row with a wrong name is told with its file, key and field, and left out.</summary>
public static class JsonTable
{
    static readonly JsonSerializerOptions Strict = new()
    {
        IncludeFields = true,
        AllowDuplicateProperties = false,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter(allowIntegerValues: false) },
    };

    static readonly JsonDocumentOptions Comments = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>The rows of a table, in their order.</summary>
    public static List<T> ReadRows<T>(string file, string text)
    {
        using var document = Parse(file, text);
        if (document.RootElement.ValueKind != JsonValueKind.Array) throw new InvalidDataException($"{file} is no list of rows.");
        var rows = new List<T>();
        foreach (var (i, row) in document.RootElement.EnumerateArray().Index())
        {
            try
            {
                rows.Add(Read<T>($"{file}, {NameOf(row, i)}", row));
            }
            catch (InvalidDataException error)
            {
                Log.Error(error.Message);
            }
        }
        return rows;
    }

    static JsonDocument Parse(string file, string text)
    {
        try
        {
            return JsonDocument.Parse(text, Comments);
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{file}: {error.Message}", error);
        }
    }

    static T Read<T>(string place, JsonElement element)
    {
        try
        {
            return element.Deserialize<T>(Strict) ?? throw new InvalidDataException($"{place} is empty.");
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{place}: {error.Message}", error);
        }
    }

    /// <summary>A row goes by its first text, which is its key.</summary>
    static string NameOf(JsonElement row, int index)
    {
        if (row.ValueKind == JsonValueKind.Object)
            foreach (var field in row.EnumerateObject())
                if (field.Value.ValueKind == JsonValueKind.String) return $"\"{field.Value.GetString()}\"";
        return $"row {index + 1}";
    }
}
