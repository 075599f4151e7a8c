/*
 * Converts numbers, booleans and nullable integers between JSON and value types. Record fields go
 * through ValueMember to the typed Read and Write, which work on the field by reference; list
 * elements and dictionary values go through the object overloads, which box and forward to the
 * typed ones. NumberConverter does the lenient parsing, and the boolean and nullable converters
 * delegate to it. A typed Read must leave the reader on the last token of the value, even when it
 * returns false, because the calling loops then advance to the next one.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>Reads and writes a value type, without boxing values that are fields of a record.</summary>
abstract class StructConverter<T> : JsonValueConverter
{
    /// <summary>
    /// For int? this boxes to null, so an unreadable element of such a list becomes null rather
    /// than 0.
    /// </summary>
    public sealed override object Empty => default(T)!;

    /// <summary>
    /// Returns false, and leaves <paramref name="value"/> as it is, if the JSON value can't be converted.
    /// </summary>
    public abstract bool Read(ref Utf8JsonReader reader, ref T value);

    public abstract void Write(Utf8JsonWriter writer, T value);

    public sealed override object? Read(ref Utf8JsonReader reader, object? present)
    {
        // Starts from the default and ignores the present value, so failure shows only as null,
        // which collections replace with Empty.
        T value = default!;
        return Read(ref reader, ref value) ? value : null;
    }

    public sealed override void Write(Utf8JsonWriter writer, object value, object? known) => Write(writer, (T)value);

    public sealed override JsonMember CreateMember(Type record, FieldInfo field) =>
        new ValueMember<T>(record, field, this);
}

sealed class BoolConverter : StructConverter<bool>
{
    static readonly StructConverter<double> numberConverter = new NumberConverter<double>();

    public override bool Read(ref Utf8JsonReader reader, ref bool value)
    {
        if (reader.TokenType == JsonTokenType.String && bool.TryParse(reader.GetString(), out bool flag))
        {
            value = flag;
            return true;
        }
        // Parsed as a double so that a fraction isn't cut off: 0.5 gives true, whereas an integer
        // would become 0.
        double number = 0;
        if (!numberConverter.Read(ref reader, ref number))
            return false;
        value = number != 0;
        return true;
    }

    public override void Write(Utf8JsonWriter writer, bool value) => writer.WriteBooleanValue(value);
}

/// <summary>Reads numbers leniently: integer types ignore a fraction, and values out of range are clamped.</summary>
sealed class NumberConverter<T> : StructConverter<T>
    where T : struct, INumber<T>
{
    public override bool Read(ref Utf8JsonReader reader, ref T value)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.True:
                value = T.One;
                return true;
            case JsonTokenType.False:
                value = T.Zero;
                return true;
            case JsonTokenType.Number:
                // For int, 3000000000 is clamped to 2147483647, and 2.7 fails as a long, then
                // becomes 2 through the double.
                value = reader.TryGetInt64(out long whole)
                    ? T.CreateSaturating(whole)
                    : T.CreateSaturating(reader.GetDouble());
                return true;
            case JsonTokenType.String:
                return Parse(reader.GetString()!, ref value);
            default:
                // Moves past a whole array or object, so that its contents aren't taken for the
                // next keys or elements.
                reader.Skip();
                return false;
        }
    }

    static bool Parse(string text, ref T value)
    {
        // Tried before double, which would round 9007199254740993 to 9007199254740992.
        if (long.TryParse(text, CultureInfo.InvariantCulture, out long whole))
        {
            value = T.CreateSaturating(whole);
            return true;
        }
        if (double.TryParse(text, CultureInfo.InvariantCulture, out double number))
        {
            value = T.CreateSaturating(number);
            return true;
        }
        return false;
    }

    public override void Write(Utf8JsonWriter writer, T value)
    {
        // Each number type that Create supports needs a case here, as others end up as null.
        switch (value)
        {
            case int number:
                writer.WriteNumberValue(number);
                break;
            case long number:
                writer.WriteNumberValue(number);
                break;
            case float number when float.IsFinite(number):
                writer.WriteNumberValue(number);
                break;
            case double number when double.IsFinite(number):
                writer.WriteNumberValue(number);
                break;
            default:
                // WriteNumberValue throws for NaN and infinity. Read rejects the null, so a field
                // keeps its value.
                writer.WriteNullValue();
                break;
        }
    }
}

sealed class NullableIntConverter : StructConverter<int?>
{
    static readonly StructConverter<int> numberConverter = new NumberConverter<int>();

    public override bool Read(ref Utf8JsonReader reader, ref int? value)
    {
        // The local is copied only on success, so a JSON null leaves the field unchanged.
        int number = 0;
        if (!numberConverter.Read(ref reader, ref number))
            return false;
        value = number;
        return true;
    }

    public override void Write(Utf8JsonWriter writer, int? value)
    {
        if (value is { } number)
            writer.WriteNumberValue(number);
        else
            writer.WriteNullValue();
    }
}
