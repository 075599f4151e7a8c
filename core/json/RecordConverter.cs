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
        int nextMember = 0;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var member = FindMember(ref reader, ref nextMember);
            reader.Read();
            if (member == null)
                reader.Skip();
            else
                member.Read(ref reader, record);
        }
        return record;
    }

    /// <summary>Finds the member for the key at the reader's position; null if the key is unknown.</summary>
    /// <param name="next">The index at which the search starts. Keys usually come in the order of declaration, so it is
    /// set to the one after the member found.</param>
    JsonMember? FindMember(ref Utf8JsonReader reader, ref int next)
    {
        var all = members.Value;
        for (int tried = 0; tried < all.Length; tried++)
        {
            if (next == all.Length)
                next = 0;
            var member = all[next];
            next++;
            if (reader.ValueTextEquals(member.Key.EncodedUtf8Bytes))
                return member;
        }
        return null;
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known)
    {
        writer.WriteStartObject();
        foreach (var member in members.Value)
            if (known == null || !member.IsSame(value, known))
                member.Write(writer, value, known);
        writer.WriteEndObject();
    }

    public override bool IsSame(object? value, object? other)
    {
        if (ReferenceEquals(value, other))
            return true;
        if (value == null || other == null)
            return false;
        return Array.TrueForAll(members.Value, member => member.IsSame(value, other));
    }

    /// <summary>The JSON keys and the types of a record's fields, in the order of their declaration.</summary>
    public static IEnumerable<(string Key, Type Type)> KeysOf(Type type) =>
        FieldsOf(type).Select(field => (KeyOf(field), field.FieldType));

    public static string KeyOf(FieldInfo field)
    {
        if (field.GetCustomAttribute<JsonPropertyNameAttribute>() is { } attribute)
            return attribute.Name;
        bool isNameTheKey = field.DeclaringType!.Assembly.IsDefined(typeof(FieldNamesAreKeysAttribute));
        return isNameTheKey ? field.Name : Json.KeyOf(field.Name);
    }

    static IEnumerable<FieldInfo> FieldsOf(Type? type)
    {
        if (type == null)
            return [];
        var ownFields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => !field.IsDefined(typeof(JsonIgnoreAttribute)));
        return FieldsOf(type.BaseType).Concat(ownFields);
    }
}
