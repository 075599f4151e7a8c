namespace Vantrel.Core;

/// <summary>
/// The name under which a class is stored. Needed after a class has been renamed, because existing worlds still contain
/// the old name.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StoredAsAttribute(string name) : Attribute
{
    public string Name => name;
}
