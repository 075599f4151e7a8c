using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Vantrel.Core;

/// <summary>
/// Records to text and back. Keys are the fields' names; what a record doesn't declare is ignored; what the text
/// lacks, or gives as null, keeps what the record's constructor made.
/// </summary>
public static class Json
{
    static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepDefaultsOverNull } },
    };

    public static T createFromJSON<T>(string json) where T : new() =>
        JsonSerializer.Deserialize<T>(json, options) ?? new T();

    public static string encodeToJSON<T>(this T record) => JsonSerializer.Serialize(record, options);

    static void KeepDefaultsOverNull(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            if (property.Set is { } set) property.Set = (record, value) => { if (value != null) set(record, value); };
    }
}
