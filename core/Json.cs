using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>
/// Records to JSON text and back. A member's key is its field's name, letter for letter. What a record doesn't declare
/// is ignored; what the text lacks, gives as null or gives in a form that the field can't take keeps what the record's
/// constructor made. Numbers may be quoted or fractional, flags may be 0 and 1.
/// </summary>
public static class Json
{
    static readonly JsonWriterOptions plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <exception cref="JsonException">The text isn't JSON, or its outermost value isn't a record.</exception>
    public static T createFromJSON<T>(string json) where T : class, new()
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(json));
        try
        {
            reader.Read();
            var record = JsonForm.Of(typeof(T)).Read(ref reader, new T())
                ?? throw new JsonException($"{typeof(T).Name} expected, {reader.TokenType} found");
            reader.Read();
            return (T)record;
        }
        catch (InvalidOperationException fault)
        {
            throw new JsonException("A text holds half a character", fault);
        }
    }

    /// <summary>Null for a text that isn't such a record's.</summary>
    public static T? tryFromJSON<T>(string json) where T : class, new()
    {
        try
        {
            return createFromJSON<T>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Every field in declaration order, the base record's first.</summary>
    public static string encodeToJSON(this object record)
    {
        using var text = new MemoryStream();
        using (var writer = new Utf8JsonWriter(text, plain))
            JsonForm.Of(record.GetType()).Write(writer, record);
        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }
}
