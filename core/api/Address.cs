namespace Vantrel.Core;

/// <summary>
/// One server operation with its own parameters, before the facts that every request carries are added.
/// The server registers its routes by the same operations, so a path is written once.
/// </summary>
public sealed record Address(string Path, params Parameter[] Parameters);

/// <summary>A query parameter; numbers and flags are written as the server reads them.</summary>
public readonly record struct Parameter(string Key, string Value)
{
    public static implicit operator Parameter((string Key, string Value) pair) => new(pair.Key, pair.Value);
    public static implicit operator Parameter((string Key, long Value) pair) => new(pair.Key, pair.Value.ToString());
    public static implicit operator Parameter((string Key, bool Value) pair) => new(pair.Key, pair.Value ? "1" : "0");
}
