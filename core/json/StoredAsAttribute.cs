namespace Vantrel.Core;

/// <summary>The name that a class had when worlds were first stored with it. They know it by that, whatever it is called now.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StoredAsAttribute(string name) : Attribute
{
    public string Name => name;
}
