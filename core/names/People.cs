namespace Vantrel.Core;

/// <summary>Names that go together, because the same people bear them. Each list is separated by commas.</summary>
/// <param name="Men">The first names of players, and of managers who are men.</param>
/// <param name="Women">The first names of managers who are women. If empty, there are none.</param>
sealed record People(Complexion Complexion, string Men, string Women, string LastNames)
{
    /// <summary>Set this if women have other last names than men.</summary>
    public string WomensLastNames { get; init; } = LastNames;
}
