using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>
/// Reads and writes one field of a record. The field is accessed directly in the record's memory, because reflection would box
/// every number, and a stored world has hundreds of thousands of records.
/// </summary>
abstract class JsonMember
{
    readonly nint place;

    /// <param name="something">Any value of the field's type that isn't all zeros. It is used to find the field's offset.</param>
    protected JsonMember(Type record, FieldInfo field, object something)
    {
        Key = JsonEncodedText.Encode(RecordForm.KeyOf(field));
        object empty = RuntimeHelpers.GetUninitializedObject(record);
        field.SetValue(empty, something);
        // all other fields are zero, so the first byte that isn't belongs to this one
        while (In<byte>(empty) == 0) place++;
        if (!field.FieldType.IsValueType) place -= place % nint.Size;
    }

    public JsonEncodedText Key { get; }

    /// <summary>Reads the field's value. The field stays as it is if the value can't be read.</summary>
    public abstract void Read(ref Utf8JsonReader reader, object record);

    /// <param name="known">The record that the reader will start from, or null: see <see cref="JsonForm.Write"/>.</param>
    public abstract void Write(Utf8JsonWriter writer, object record, object? known);

    public abstract bool IsSame(object one, object other);

    /// <summary>A reference to the field in the record.</summary>
    protected ref T In<T>(object record) => ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref Unsafe.As<Any>(record).Start, place));

    /// <summary>Used to find the start of any record's fields, which is at the same offset in all classes.</summary>
    sealed class Any
    {
        public byte Start;
    }
}

sealed class ObjectMember(Type record, FieldInfo field, JsonForm form) : JsonMember(record, field, form.Empty)
{
    public override void Read(ref Utf8JsonReader reader, object record)
    {
        if (form.Read(ref reader, In<object?>(record)) is { } value) In<object?>(record) = value;
    }

    public override void Write(Utf8JsonWriter writer, object record, object? known)
    {
        writer.WritePropertyName(Key);
        form.WriteOrNull(writer, In<object?>(record), known == null ? null : In<object?>(known) ?? form.Blank);
    }

    public override bool IsSame(object one, object other) => form.IsSame(In<object?>(one), In<object?>(other));
}

sealed class ValueMember<T>(Type record, FieldInfo field, ValueForm<T> form) : JsonMember(record, field, Something())
{
    static object Something()
    {
        T value = default!;
        Unsafe.As<T, byte>(ref value) = 1;
        return value!;
    }

    public override void Read(ref Utf8JsonReader reader, object record) => form.Read(ref reader, ref In<T>(record));

    public override void Write(Utf8JsonWriter writer, object record, object? known)
    {
        writer.WritePropertyName(Key);
        form.Write(writer, In<T>(record));
    }

    public override bool IsSame(object one, object other) => EqualityComparer<T>.Default.Equals(In<T>(one), In<T>(other));
}
