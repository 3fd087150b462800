using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Game;

/// <summary>Encodes a save record as text: type name and JSON, AES-encrypted against casual editing, in Base64.</summary>
public sealed class SaveCodec(string key, string iv)
{
    const int MinSizeBytes = 256;

    static readonly JsonSerializerOptions JsonOptions = new() { RespectNullableAnnotations = true };

    public string Write(SaveData data)
    {
        var type = data.GetType();
        var payload = Encoding.UTF8.GetBytes($"{type.Name}\n{JsonSerializer.Serialize(data, type, JsonOptions)}");
        // Zero-pad to a power of two.
        Array.Resize(ref payload, (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(payload.Length, MinSizeBytes)));
        using var cipher = Cipher();
        return Convert.ToBase64String(cipher.EncryptCbc(payload, cipher.IV));
    }

    /// <summary>Decodes a record; throws unless it has the given type.</summary>
    public SaveData Read(string text, Type type)
    {
        using var cipher = Cipher();
        var payload = Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), cipher.IV)).TrimEnd('\0');
        var header = type.Name + "\n";
        if (!payload.StartsWith(header, StringComparison.Ordinal)) throw new InvalidDataException($"The record is not a {type.Name}.");
        return (SaveData)JsonSerializer.Deserialize(payload.AsSpan(header.Length), type, JsonOptions)!;
    }

    [System.Diagnostics.CodeAnalysis.SuppressMessage("Security", "CA5351", Justification = "Only detects damage; part of the save format.")]
    public static string Checksum(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    Aes Cipher()
    {
        var cipher = Aes.Create();
        cipher.Key = Encoding.UTF8.GetBytes(key);
        cipher.IV = Encoding.UTF8.GetBytes(iv);
        return cipher;
    }
}
