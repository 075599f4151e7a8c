using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>Reads and writes a value type, without boxing values that are fields of a record.</summary>
abstract class StructConverter<T> : JsonValueConverter
{
    public sealed override object Empty => default(T)!;

    /// <summary>
    /// Returns false, and leaves <paramref name="value"/> as it is, if the JSON value can't be converted.
    /// </summary>
    public abstract bool Read(ref Utf8JsonReader reader, ref T value);

    public abstract void Write(Utf8JsonWriter writer, T value);

    public sealed override object? Read(ref Utf8JsonReader reader, object? present)
    {
        T value = default!;
        return Read(ref reader, ref value) ? value : null;
    }

    public sealed override void Write(Utf8JsonWriter writer, object value, object? known) => Write(writer, (T)value);

    public sealed override JsonMember CreateMember(Type record, FieldInfo field) =>
        new ValueMember<T>(record, field, this);
}

sealed class BoolConverter : StructConverter<bool>
{
    static readonly StructConverter<double> numbers = new NumberConverter<double>();

    public override bool Read(ref Utf8JsonReader reader, ref bool value)
    {
        if (reader.TokenType == JsonTokenType.String && bool.TryParse(reader.GetString(), out bool flag))
        {
            value = flag;
            return true;
        }
        double number = 0;
        if (!numbers.Read(ref reader, ref number))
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
                value = reader.TryGetInt64(out long whole)
                    ? T.CreateSaturating(whole)
                    : T.CreateSaturating(reader.GetDouble());
                return true;
            case JsonTokenType.String:
                string text = reader.GetString()!;
                if (long.TryParse(text, CultureInfo.InvariantCulture, out whole))
                    value = T.CreateSaturating(whole);
                else if (double.TryParse(text, CultureInfo.InvariantCulture, out double part))
                    value = T.CreateSaturating(part);
                else
                    return false;
                return true;
            default:
                reader.Skip();
                return false;
        }
    }

    public override void Write(Utf8JsonWriter writer, T value)
    {
        switch (value)
        {
            case int whole:
                writer.WriteNumberValue(whole);
                break;
            case long whole:
                writer.WriteNumberValue(whole);
                break;
            case float part when float.IsFinite(part):
                writer.WriteNumberValue(part);
                break;
            case double part when double.IsFinite(part):
                writer.WriteNumberValue(part);
                break;
            default:
                writer.WriteNullValue();
                break;
        }
    }
}

sealed class NullableIntConverter : StructConverter<int?>
{
    static readonly StructConverter<int> numbers = new NumberConverter<int>();

    public override bool Read(ref Utf8JsonReader reader, ref int? value)
    {
        int number = 0;
        if (!numbers.Read(ref reader, ref number))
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
