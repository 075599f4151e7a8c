using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>Reads and writes the values of one type as JSON.</summary>
abstract class JsonForm
{
    static readonly ConcurrentDictionary<Type, JsonForm> known = new();

    public static JsonForm Of(Type type) => known.GetOrAdd(type, Make);

    /// <summary>Reads the value at the reader's position. Returns null, and skips the value, if it is of another type.</summary>
    /// <param name="present">The current value of the field, or null. A record is filled and returned; other values are replaced.</param>
    public abstract object? Read(ref Utf8JsonReader reader, object? present);

    /// <param name="known">The value that the reader will start from: records omit the fields in which they equal it. Null to write all fields.</param>
    public abstract void Write(Utf8JsonWriter writer, object value, object? known);

    public void WriteOrNull(Utf8JsonWriter writer, object? value, object? known)
    {
        if (value == null) writer.WriteNullValue();
        else Write(writer, value, known);
    }

    /// <summary>The value for an element of a list or a dictionary that can't be read.</summary>
    public abstract object Empty { get; }

    /// <summary>A shared <see cref="Empty"/> value to compare others with. It must not be changed.</summary>
    public virtual object Blank => Empty;

    public virtual bool IsSame(object? one, object? other) => Equals(one, other) || one is ICollection { Count: 0 } && other is ICollection { Count: 0 };

    /// <summary>Creates the accessor for a record's field of this type.</summary>
    public virtual JsonMember MemberOf(Type record, FieldInfo field) => new ObjectMember(record, field, this);

    protected static bool Opens(ref Utf8JsonReader reader, JsonTokenType expected)
    {
        if (reader.TokenType == expected) return true;
        reader.Skip();
        return false;
    }

    static JsonForm Make(Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.String => new TextForm(),
        TypeCode.Boolean => new FlagForm(),
        TypeCode.Int32 => new NumberForm<int>(),
        TypeCode.Int64 => new NumberForm<long>(),
        TypeCode.Single => new NumberForm<float>(),
        TypeCode.Double => new NumberForm<double>(),
        TypeCode.Object when type == typeof(int?) => new MaybeForm(),
        TypeCode.Object when Arguments(type, typeof(List<>)) is [var element] => new ListForm(type, element),
        TypeCode.Object when Arguments(type, typeof(Dictionary<,>)) is [var key, var value] && key == typeof(string)
            => new MapForm(type, value),
        TypeCode.Object when type.GetConstructor([]) != null && !typeof(IEnumerable).IsAssignableFrom(type)
            => new RecordForm(type),
        _ => throw new NotSupportedException($"{type} has no form in JSON: mark its fields [JsonIgnore]"),
    };

    static Type[] Arguments(Type type, Type generic) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == generic ? type.GetGenericArguments() : [];
}

sealed class TextForm : JsonForm
{
    public override object Empty => "";

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.String: return reader.GetString();
            case JsonTokenType.Number or JsonTokenType.True or JsonTokenType.False:
                return Encoding.UTF8.GetString(reader.ValueSpan);
            default: reader.Skip(); return null;
        }
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known) => writer.WriteStringValue((string)value);
}

sealed class ListForm(Type type, Type element) : JsonForm
{
    readonly JsonForm form = Of(element);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (!Opens(ref reader, JsonTokenType.StartArray)) return null;
        var list = (IList)Empty;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            list.Add(form.Read(ref reader, null) ?? form.Empty);
        return list;
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known)
    {
        writer.WriteStartArray();
        foreach (var item in (IList)value) form.WriteOrNull(writer, item, known == null ? null : form.Blank);
        writer.WriteEndArray();
    }
}

sealed class MapForm(Type type, Type element) : JsonForm
{
    readonly JsonForm form = Of(element);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (!Opens(ref reader, JsonTokenType.StartObject)) return null;
        var map = (IDictionary)Empty;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            string key = reader.GetString()!;
            reader.Read();
            map[key] = form.Read(ref reader, null) ?? form.Empty;
        }
        return map;
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known)
    {
        writer.WriteStartObject();
        foreach (DictionaryEntry entry in (IDictionary)value)
        {
            writer.WritePropertyName((string)entry.Key);
            form.WriteOrNull(writer, entry.Value, known == null ? null : form.Blank);
        }
        writer.WriteEndObject();
    }
}
