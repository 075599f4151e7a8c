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

        object emptyRecord = RuntimeHelpers.GetUninitializedObject(record);
        field.SetValue(emptyRecord, nonZeroValue);
        // All other fields are zero, so the first non-zero byte belongs to this field. FieldIn reads at the current
        // offset.
        while (FieldIn<byte>(emptyRecord) == 0)
            offset++;
        // the first bytes of a reference may be zero, but references are always aligned
        if (!field.FieldType.IsValueType)
            offset -= offset % nint.Size;
    }

    public JsonEncodedText Key { get; }

    /// <summary>Reads the field's value. The field stays as it is if the value can't be read.</summary>
    public abstract void Read(ref Utf8JsonReader reader, object record);

    /// <param name="known">The record whose values can be omitted, because the reader starts with them. Null to write
    /// all values.</param>
    public abstract void Write(Utf8JsonWriter writer, object record, object? known);

    /// <summary>Whether the field has the same value in both records.</summary>
    public abstract bool IsSame(object record, object other);

    /// <summary>A reference to the field in the record.</summary>
    protected ref T FieldIn<T>(object record)
    {
        ref byte start = ref Unsafe.As<AnyRecord>(record).FirstByte;
        return ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref start, offset));
    }

    /// <summary>
    /// Records are cast to this class to get a reference to their first field. The first field has the same offset in
    /// all classes.
    /// </summary>
    sealed class AnyRecord
    {
        public byte FirstByte;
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
        var value = FieldIn<object?>(record);
        var knownValue = known == null ? null : FieldIn<object?>(known) ?? converter.Default;
        writer.WritePropertyName(Key);
        converter.WriteOrNull(writer, value, knownValue);
    }

    public override bool IsSame(object record, object other) =>
        converter.IsSame(FieldIn<object?>(record), FieldIn<object?>(other));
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

    public override bool IsSame(object record, object other) =>
        EqualityComparer<T>.Default.Equals(FieldIn<T>(record), FieldIn<T>(other));
}
