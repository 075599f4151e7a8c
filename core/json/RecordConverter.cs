using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantrel.Core;

sealed class RecordConverter(Type type) : JsonValueConverter
{
    // created on first use, since a record can have fields of its own type
    readonly Lazy<JsonMember[]> members = new(() =>
        [.. FieldsOf(type).Select(field => Of(field.FieldType).CreateMember(type, field))]
    );

    readonly Lazy<object> defaultRecord = new(() => Activator.CreateInstance(type)!);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object Default => defaultRecord.Value;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (!ExpectOrSkip(ref reader, JsonTokenType.StartObject))
            return null;
        var record = present ?? Empty;
        int next = 0;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var member = FindMember(ref reader, ref next);
            reader.Read();
            if (member == null)
                reader.Skip();
            else
                member.Read(ref reader, record);
        }
        return record;
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known)
    {
        writer.WriteStartObject();
        foreach (var member in members.Value)
            if (known == null || !member.IsSame(value, known))
                member.Write(writer, value, known);
        writer.WriteEndObject();
    }

    public override bool IsSame(object? one, object? other) =>
        ReferenceEquals(one, other)
        || one != null && other != null && Array.TrueForAll(members.Value, member => member.IsSame(one, other));

    // keys usually come in the order of declaration, so the search starts after the last key found
    JsonMember? FindMember(ref Utf8JsonReader reader, ref int next)
    {
        var all = members.Value;
        for (int tried = 0; tried < all.Length; tried++)
        {
            if (next == all.Length)
                next = 0;
            var member = all[next++];
            if (reader.ValueTextEquals(member.Key.EncodedUtf8Bytes))
                return member;
        }
        return null;
    }

    /// <summary>The JSON keys and the types of a record's fields, in the order of their declaration.</summary>
    public static IEnumerable<(string Key, Type Type)> KeysOf(Type type) =>
        FieldsOf(type).Select(field => (KeyOf(field), field.FieldType));

    public static string KeyOf(FieldInfo field) =>
        field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name
        ?? (
            field.DeclaringType!.Assembly.IsDefined(typeof(FieldNamesAreKeysAttribute))
                ? field.Name
                : Json.KeyOf(field.Name)
        );

    static IEnumerable<FieldInfo> FieldsOf(Type? type) =>
        type == null
            ? []
            : FieldsOf(type.BaseType)
                .Concat(
                    type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
                        .Where(field => !field.IsDefined(typeof(JsonIgnoreAttribute)))
                );
}
