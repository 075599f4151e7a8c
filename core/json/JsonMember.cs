using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>
/// Reads and writes one field of a record. The field is accessed directly in the record's memory, because reflection
/// would box every number, and a stored world has hundreds of thousands of records.
/// </summary>
abstract class JsonMember
{
    readonly nint offset;

    /// <param name="nonZeroValue">Any value of the field's type whose bytes aren't all zero. It is used to find the
    /// field's offset.</param>
    protected JsonMember(Type record, FieldInfo field, object nonZeroValue)
    {
        Key = JsonEncodedText.Encode(RecordConverter.KeyOf(field));
        object empty = RuntimeHelpers.GetUninitializedObject(record);
        field.SetValue(empty, nonZeroValue);
        // all other fields are zero, so the first non-zero byte belongs to this field
        while (FieldIn<byte>(empty) == 0)
            offset++;
        if (!field.FieldType.IsValueType)
            offset -= offset % nint.Size;
    }

    public JsonEncodedText Key { get; }

    /// <summary>Reads the field's value. The field stays as it is if the value can't be read.</summary>
    public abstract void Read(ref Utf8JsonReader reader, object record);

    /// <param name="known">The record whose values can be omitted, because the reader starts with them. Null to write
    /// all values.</param>
    public abstract void Write(Utf8JsonWriter writer, object record, object? known);

    public abstract bool IsSame(object one, object other);

    /// <summary>A reference to the field in the record.</summary>
    protected ref T FieldIn<T>(object record) =>
        ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref Unsafe.As<Any>(record).Start, offset));

    /// <summary>
    /// Records are cast to this class to get a reference to their first field. The first field has the same offset in
    /// all classes.
    /// </summary>
    sealed class Any
    {
        public byte Start;
    }
}

sealed class ObjectMember(Type record, FieldInfo field, JsonValueConverter converter)
    : JsonMember(record, field, converter.Empty)
{
    public override void Read(ref Utf8JsonReader reader, object record)
    {
        if (converter.Read(ref reader, FieldIn<object?>(record)) is { } value)
            FieldIn<object?>(record) = value;
    }

    public override void Write(Utf8JsonWriter writer, object record, object? known)
    {
        writer.WritePropertyName(Key);
        converter.WriteOrNull(
            writer,
            FieldIn<object?>(record),
            known == null ? null : FieldIn<object?>(known) ?? converter.Default
        );
    }

    public override bool IsSame(object one, object other) =>
        converter.IsSame(FieldIn<object?>(one), FieldIn<object?>(other));
}

sealed class ValueMember<T>(Type record, FieldInfo field, StructConverter<T> converter)
    : JsonMember(record, field, NonZeroValue())
{
    static object NonZeroValue()
    {
        T value = default!;
        Unsafe.As<T, byte>(ref value) = 1;
        return value!;
    }

    public override void Read(ref Utf8JsonReader reader, object record) =>
        converter.Read(ref reader, ref FieldIn<T>(record));

    public override void Write(Utf8JsonWriter writer, object record, object? known)
    {
        writer.WritePropertyName(Key);
        converter.Write(writer, FieldIn<T>(record));
    }

    public override bool IsSame(object one, object other) =>
        EqualityComparer<T>.Default.Equals(FieldIn<T>(one), FieldIn<T>(other));
}
