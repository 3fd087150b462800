using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>Parses hand-written JSON tables strictly. An invalid row is logged with its file, key and field, and skipped.</summary>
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

    /// <summary>Returns the table's rows in file order.</summary>
    public static List<T> ReadRows<T>(string file, string text)
    {
        using var document = Parse(file, text);
        if (document.RootElement.ValueKind != JsonValueKind.Array) throw new InvalidDataException($"{file} is not a JSON array.");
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

    static T Read<T>(string location, JsonElement element)
    {
        try
        {
            return element.Deserialize<T>(Strict) ?? throw new InvalidDataException($"{location} is empty.");
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{location}: {error.Message}", error);
        }
    }

    /// <summary>Names a row for error messages by its first string field, which is its key.</summary>
    static string NameOf(JsonElement row, int index)
    {
        if (row.ValueKind == JsonValueKind.Object)
            foreach (var field in row.EnumerateObject())
                if (field.Value.ValueKind == JsonValueKind.String) return $"\"{field.Value.GetString()}\"";
        return $"row {index + 1}";
    }
}
