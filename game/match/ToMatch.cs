namespace Vantrel.Game;

/// <summary>
/// Opens a match between two clubs: the preview, the live match while it is played, or the report afterwards.
/// </summary>
[Page(PageNames.Match, "Match", Icon.Cricket, Tab = Tab.Tournament)]
public sealed record ToMatch(int Id, bool HasMatchStarted = false) : Route
{
    protected internal override Route Resolve(GameManager game) => HasMatchStarted ? new ToLiveMatch(Id) : this;
}
