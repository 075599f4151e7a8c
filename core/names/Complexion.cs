namespace Vantrel.Core;

/// <summary>The skin colours that are usual among a <see cref="People"/>, from which a player's own is drawn.</summary>
public enum Complexion
{
    /// <summary>All colours, as for somebody whose home isn't known.</summary>
    Any,
    Fair,
    MostlyFair,
    LightBrown,
    Brown,
    Dark,
}
