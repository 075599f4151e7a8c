namespace Vantrel.Core;

/// <summary>
/// Marks an assembly whose records use the names of their fields as JSON keys, without any conversion.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class FieldNamesAreKeysAttribute : Attribute;
