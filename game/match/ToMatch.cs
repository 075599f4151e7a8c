namespace Vantrel.Game;

/// <summary>A match that the server plays: before, during and after.</summary>
[Page("MatchViewNewPage", "Match", Icon.Cricket)]
public sealed record ToMatch(int Id, bool HasMatchStarted = false) : Way
{
    /// <summary>While it is being played, it fills the screen.</summary>
    protected internal override Way For(GameManager game) => HasMatchStarted ? new ToMatchScene(Id) : this;
}
