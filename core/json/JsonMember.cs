using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Vantrel.Core;

/// <summary>
/// A field of a record, and its key in JSON. It is read and set where it lies in the record: reflection would put each number into
/// an object of its own, and a world is stored by the hundred thousand.
/// </summary>
abstract class JsonMember
{
    readonly nint place;

    /// <param name="something">That the field can hold, and that isn't all zeros.</param>
    protected JsonMember(Type record, FieldInfo field, object something)
    {
        Key = JsonEncodedText.Encode(RecordForm.KeyOf(field));
        object empty = RuntimeHelpers.GetUninitializedObject(record);
        field.SetValue(empty, something);
        // nothing else in it is set, so the field lies where it isn't zero
        while (In<byte>(empty) == 0) place++;
        if (!field.FieldType.IsValueType) place -= place % nint.Size;
    }

    public JsonEncodedText Key { get; }

    /// <summary>What can't be read leaves the field as it is.</summary>
    public abstract void Read(ref Utf8JsonReader reader, object record);

    /// <param name="known">What the reader starts from; null: he needs everything.</param>
    public abstract void Write(Utf8JsonWriter writer, object record, object? known);

    public abstract bool IsSame(object one, object other);

    /// <summary>The field itself.</summary>
    protected ref T In<T>(object record) => ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref Unsafe.As<Any>(record).Start, place));

    /// <summary>Stands for a record of any class: the fields of all begin at the same place.</summary>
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
