namespace Vantrel.Game;

/// <summary>A match between two clubs: its page before it, the match itself while it is played, and what is written of it afterwards.</summary>
[Page(PageNames.Match, "Match", Icon.Cricket, Tab = Tab.Tournament)]
public sealed record ToMatch(int Id, bool HasMatchStarted = false) : Way
{
    protected internal override Way For(GameManager game) => HasMatchStarted ? new ToLiveMatch(Id) : this;
}
