/*
 * Translates between JSON and objects through one form per type, found by reflection and kept for
 * reuse. The forms of lists, maps and records hold those of their elements or fields and pass the
 * work down to them. Read starts with the reader on the first token of a value and leaves it on
 * the last, also when it skips, so that the caller's next step reaches what follows. A value that
 * doesn't fit comes back as null: a list or map then takes the form's Empty, while a record leaves
 * its field alone.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>How the values of one type stand in JSON.</summary>
abstract class JsonForm
{
    /// <summary>
    /// Shared by all threads. Make can run inside another Make, as for a list of lists, which works
    /// because GetOrAdd calls it outside its locks; if two threads make the same form, one of the
    /// two is kept.
    /// </summary>
    static readonly ConcurrentDictionary<Type, JsonForm> known = new();

    public static JsonForm Of(Type type) => known.GetOrAdd(type, Make);

    /// <summary>
    /// Reads the value at which the reader stands, into the present one where that can be filled.
    /// Null: what stands there is no such value, and has been skipped.
    /// </summary>
    public abstract object? Read(ref Utf8JsonReader reader, object? present);

    public abstract void Write(Utf8JsonWriter writer, object value);

    public void WriteOrNull(Utf8JsonWriter writer, object? value)
    {
        if (value == null) writer.WriteNullValue();
        else Write(writer, value);
    }

    /// <summary>The value that stands for a list's or map's element which can't be read.</summary>
    public abstract object Empty { get; }

    /// <summary>
    /// The order counts: lists and maps come before records because they have a constructor without
    /// parameters too. Other collections, maps whose keys aren't strings and types without such a
    /// constructor end in the exception, which for a record's field appears when the record is
    /// first read or written.
    /// </summary>
    static JsonForm Make(Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.String => new TextForm(),
        TypeCode.Boolean => new FlagForm(),
        TypeCode.Int32 => new NumberForm<int>(),
        TypeCode.Int64 => new NumberForm<long>(),
        TypeCode.Single => new NumberForm<float>(),
        TypeCode.Double => new NumberForm<double>(),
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
                // The token's raw text, so 12.50 stays "12.50" and true becomes "true".
                return Encoding.UTF8.GetString(reader.ValueSpan);
            default: reader.Skip(); return null;
        }
    }

    public override void Write(Utf8JsonWriter writer, object value) => writer.WriteStringValue((string)value);
}

sealed class FlagForm : JsonForm
{
    static readonly JsonForm number = Of(typeof(double));

    public override object Empty => false;

    /// <summary>
    /// A quoted word is tried first; the rest goes to the number form, which takes true and false
    /// as 1 and 0. So "True" and 1 give true, "0" gives false, and "yes" gives null.
    /// </summary>
    public override object? Read(ref Utf8JsonReader reader, object? present) =>
        reader.TokenType == JsonTokenType.String && bool.TryParse(reader.GetString(), out bool flag) ? flag
        : number.Read(ref reader, present) is double value ? value != 0
        : null;

    public override void Write(Utf8JsonWriter writer, object value) => writer.WriteBooleanValue((bool)value);
}

/// <summary>Whole numbers drop a fraction, and hold their largest value where the text gives a larger one.</summary>
sealed class NumberForm<T> : JsonForm where T : struct, INumber<T>
{
    public override object Empty => T.Zero;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.True: return T.One;
            case JsonTokenType.False: return T.Zero;
            case JsonTokenType.Number:
                // Whole numbers go through long because a double can't hold all of them above 2 to
                // the 53rd. The double serves fractions and exponents: for an int, 3.7 gives 3 and
                // 1e10 gives 2147483647.
                return reader.TryGetInt64(out long whole) ? T.CreateSaturating(whole) : T.CreateSaturating(reader.GetDouble());
            case JsonTokenType.String:
                string text = reader.GetString()!;
                return long.TryParse(text, CultureInfo.InvariantCulture, out whole) ? T.CreateSaturating(whole)
                    : double.TryParse(text, CultureInfo.InvariantCulture, out double part) ? T.CreateSaturating(part)
                    : null;
            default: reader.Skip(); return null;
        }
    }

    public override void Write(Utf8JsonWriter writer, object value)
    {
        switch (value)
        {
            case int whole: writer.WriteNumberValue(whole); break;
            case long whole: writer.WriteNumberValue(whole); break;
            case float part when float.IsFinite(part): writer.WriteNumberValue(part); break;
            case double part when double.IsFinite(part): writer.WriteNumberValue(part); break;
            // JSON has no NaN or infinity and the writer would throw on them, so null is written;
            // a record that reads it back keeps its constructor's value.
            default: writer.WriteNullValue(); break;
        }
    }
}

sealed class ListForm(Type type, Type element) : JsonForm
{
    readonly JsonForm form = Of(element);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (reader.TokenType != JsonTokenType.StartArray)
        {
            reader.Skip();
            return null;
        }
        var list = (IList)Empty;
        // An element that can't be read becomes Empty instead of being dropped, so that the others
        // keep their places: 1, "x", 3 gives 1, 0, 3 in a list of int. The list is a new one, so
        // the text replaces what a constructor put in.
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            list.Add(form.Read(ref reader, null) ?? form.Empty);
        return list;
    }

    public override void Write(Utf8JsonWriter writer, object value)
    {
        writer.WriteStartArray();
        foreach (var item in (IList)value) form.WriteOrNull(writer, item);
        writer.WriteEndArray();
    }
}

sealed class MapForm(Type type, Type element) : JsonForm
{
    readonly JsonForm form = Of(element);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
        {
            reader.Skip();
            return null;
        }
        var map = (IDictionary)Empty;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            string key = reader.GetString()!;
            reader.Read();
            // Setting by key lets the last of two equal keys win, where Add would throw.
            map[key] = form.Read(ref reader, null) ?? form.Empty;
        }
        return map;
    }

    public override void Write(Utf8JsonWriter writer, object value)
    {
        writer.WriteStartObject();
        foreach (DictionaryEntry entry in (IDictionary)value)
        {
            writer.WritePropertyName((string)entry.Key);
            form.WriteOrNull(writer, entry.Value);
        }
        writer.WriteEndObject();
    }
}

sealed class RecordForm(Type type) : JsonForm
{
    sealed record Member(FieldInfo Field, JsonEncodedText Key, JsonForm Form);

    // made at the first use, since records can hold their own kind
    readonly Lazy<Member[]> members = new(() =>
        [.. FieldsOf(type).Select(field => new Member(field, JsonEncodedText.Encode(field.Name), Of(field.FieldType)))]);

    public override object Empty => Activator.CreateInstance(type)!;

    public override object? Read(ref Utf8JsonReader reader, object? present)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
        {
            reader.Skip();
            return null;
        }
        // Filling the present record keeps what the outer constructor set in it for fields that
        // the text lacks; Empty would give only the inner type's own defaults.
        var record = present ?? Empty;
        int next = 0;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var member = Find(ref reader, ref next);
            reader.Read();
            // Skip passes over a whole nested object or array. Only records are handed the present
            // value, as lists and maps start anew; a null from Read leaves the field as it was.
            if (member == null) reader.Skip();
            else if (member.Form.Read(ref reader, member.Form is RecordForm ? member.Field.GetValue(record) : null) is { } value)
                member.Field.SetValue(record, value);
        }
        return record;
    }

    public override void Write(Utf8JsonWriter writer, object value)
    {
        writer.WriteStartObject();
        foreach (var member in members.Value)
        {
            writer.WritePropertyName(member.Key);
            member.Form.WriteOrNull(writer, member.Field.GetValue(value));
        }
        writer.WriteEndObject();
    }

    // members mostly come in the order of their declaration, so the search starts behind the last one found
    Member? Find(ref Utf8JsonReader reader, ref int next)
    {
        // With fields A, B and C, text in that order needs one comparison each, and A after C
        // wraps round to the start. An unknown name is compared with each field once and leaves
        // the starting place where it was.
        var all = members.Value;
        for (int tried = 0; tried < all.Length; tried++)
        {
            if (next == all.Length) next = 0;
            var member = all[next++];
            if (reader.ValueTextEquals(member.Key.EncodedUtf8Bytes)) return member;
        }
        return null;
    }

    /// <summary>
    /// The recursion puts base fields first, and DeclaredOnly keeps each type to its own, so that
    /// inherited fields aren't listed twice. Properties and fields that aren't public take no part.
    /// </summary>
    static IEnumerable<FieldInfo> FieldsOf(Type? type) => type == null ? [] : FieldsOf(type.BaseType).Concat(
        type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => !field.IsDefined(typeof(JsonIgnoreAttribute))));
}
