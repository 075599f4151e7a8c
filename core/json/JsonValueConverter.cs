using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>Reads and writes the values of one type as JSON.</summary>
abstract class JsonValueConverter
{
    static readonly ConcurrentDictionary<Type, JsonValueConverter> converters = new();

    public static JsonValueConverter Of(Type type) => converters.GetOrAdd(type, Create);

    /// <summary>
    /// Reads the value at the reader's position. Returns null, and skips the value, if it is of another type.
    /// </summary>
    /// <param name="present">The current value of the field, or null. A record is filled and returned; other values are
    /// replaced.</param>
    public abstract object? Read(ref Utf8JsonReader reader, object? present);

    /// <param name="known">The value that the reader already has, usually the default. If it is a record, fields that
    /// haven't changed are omitted. Null to write all fields.</param>
    public abstract void Write(Utf8JsonWriter writer, object value, object? known);

    public void WriteOrNull(Utf8JsonWriter writer, object? value, object? known)
    {
        if (value == null)
            writer.WriteNullValue();
        else
            Write(writer, value, known);
    }

    /// <summary>The value that replaces an unreadable element of a list or dictionary.</summary>
    public abstract object Empty { get; }

    /// <summary>A shared instance of <see cref="Empty"/>, only for comparisons. It must not be changed.</summary>
    public virtual object Default => Empty;

    /// <summary>Whether two values are equal. Of the collections, only empty ones are.</summary>
    public virtual bool IsSame(object? value, object? other)
    {
        if (Equals(value, other))
            return true;
        return value is ICollection { Count: 0 } && other is ICollection { Count: 0 };
    }

    /// <summary>Creates the accessor for a record's field of this type.</summary>
    public virtual JsonMember CreateMember(Type record, FieldInfo field) => new ObjectMember(record, field, this);

    protected static bool ExpectOrSkip(ref Utf8JsonReader reader, JsonTokenType expected)
    {
        if (reader.TokenType == expected)
            return true;
        reader.Skip();
        return false;
    }

    static JsonValueConverter Create(Type type) =>
        Type.GetTypeCode(type) switch
        {
            TypeCode.String => new TextConverter(),
            TypeCode.Boolean => new BoolConverter(),
            TypeCode.Int32 => new NumberConverter<int>(),
            TypeCode.Int64 => new NumberConverter<long>(),
            TypeCode.Single => new NumberConverter<float>(),
            TypeCode.Double => new NumberConverter<double>(),
            TypeCode.Object => CreateForObject(type),
            _ => throw NotSupported(type),
        };

    static JsonValueConverter CreateForObject(Type type)
    {
        if (type == typeof(int?))
            return new NullableIntConverter();
        if (GetGenericArguments(type, typeof(List<>)) is [var element])
            return new ListConverter(type, element);
        if (GetGenericArguments(type, typeof(Dictionary<,>)) is [var key, var value] && key == typeof(string))
            return new DictionaryConverter(type, value);

        bool isRecord = type.GetConstructor([]) != null && !typeof(IEnumerable).IsAssignableFrom(type);
        return isRecord ? new RecordConverter(type) : throw NotSupported(type);
    }

    /// <summary>The type arguments of a generic type; empty if it has another definition.</summary>
    static Type[] GetGenericArguments(Type type, Type definition)
    {
        bool isMatch = type.IsGenericType && type.GetGenericTypeDefinition() == definition;
        return isMatch ? type.GetGenericArguments() : [];
    }

    static NotSupportedException NotSupported(Type type) =>
        new($"{type} can't be written as JSON: mark fields of this type [JsonIgnore]");
}

sealed class TextConverter : JsonValueConverter
{
    public override object Empty => "";

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.String:
                return reader.GetString();
            case JsonTokenType.Number or JsonTokenType.True or JsonTokenType.False:
                return Encoding.UTF8.GetString(reader.ValueSpan);
            default:
                reader.Skip();
                return null;
        }
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known) =>
        writer.WriteStringValue((string)value);
}

sealed class ListConverter(Type type, Type element) : JsonValueConverter
{
    readonly JsonValueConverter elementConverter = Of(element);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (!ExpectOrSkip(ref reader, JsonTokenType.StartArray))
            return null;
        var list = (IList)Empty;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            list.Add(elementConverter.Read(ref reader, null) ?? elementConverter.Empty);
        return list;
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known)
    {
        writer.WriteStartArray();
        foreach (var item in (IList)value)
            elementConverter.WriteOrNull(writer, item, known == null ? null : elementConverter.Default);
        writer.WriteEndArray();
    }
}

sealed class DictionaryConverter(Type type, Type element) : JsonValueConverter
{
    readonly JsonValueConverter elementConverter = Of(element);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (!ExpectOrSkip(ref reader, JsonTokenType.StartObject))
            return null;
        var map = (IDictionary)Empty;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            string key = reader.GetString()!;
            reader.Read();
            map[key] = elementConverter.Read(ref reader, null) ?? elementConverter.Empty;
        }
        return map;
    }

    public override void Write(Utf8JsonWriter writer, object value, object? known)
    {
        writer.WriteStartObject();
        foreach (DictionaryEntry entry in (IDictionary)value)
        {
            writer.WritePropertyName((string)entry.Key);
            elementConverter.WriteOrNull(writer, entry.Value, known == null ? null : elementConverter.Default);
        }
        writer.WriteEndObject();
    }
}
