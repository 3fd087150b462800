using System.Numerics;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Game;

/// <summary>The text that a record is stored as: its type and values, enciphered, so that nobody changes a save by accident.</summary>
public sealed class SaveImage(string key, string iv)
{
    const int SmallestSize = 256;

    static readonly JsonSerializerOptions Form = new() { RespectNullableAnnotations = true };

    public string Write(SaveData data)
    {
        var type = data.GetType();
        var image = Encoding.UTF8.GetBytes($"{type.Name}\n{JsonSerializer.Serialize(data, type, Form)}");
        // Zeros fill it up to a round size.
        Array.Resize(ref image, (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(image.Length, SmallestSize)));
        using var cipher = Cipher();
        return Convert.ToBase64String(cipher.EncryptCbc(image, cipher.IV));
    }

    /// <summary>The record in the text, which must be of that type.</summary>
    public SaveData Read(string text, Type type)
    {
        using var cipher = Cipher();
        var image = Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), cipher.IV)).TrimEnd('\0');
        var mark = type.Name + "\n";
        if (!image.StartsWith(mark, StringComparison.Ordinal)) throw new InvalidDataException($"This is no {type.Name}.");
        return (SaveData)JsonSerializer.Deserialize(image.AsSpan(mark.Length), type, Form)!;
    }

    public static string Checksum(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    Aes Cipher()
    {
        var cipher = Aes.Create();
        cipher.Key = Encoding.UTF8.GetBytes(key);
        cipher.IV = Encoding.UTF8.GetBytes(iv);
        return cipher;
    }
}
