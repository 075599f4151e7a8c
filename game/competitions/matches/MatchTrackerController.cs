namespace Vantrel.Game;

[Page("MatchTrackerPage", "Matches on now", Icon.Broadcast, Place = PagePlace.Above)]
public sealed record ToMatchTrackers : Way;

/// <summary>The matches of the league side by side. They go on while they are looked at.</summary>
public sealed class MatchTrackerController : BaseController<MatchTrackerView, ToMatchTrackers>
{
    const int BetweenLooks = 5;

    protected override void Start()
    {
        View.Matches.Chosen += match =>
        {
            Close();
            Game.Go(new ToMatch(match.Id, match.HasMatchStarted && !match.IsMatchEnded()));
        };
        Run(async () =>
        {
            while (true)
            {
                Load(View, ApiHelper.GetMatchTrackerPageUrl(), page => View.Show(page.Matches, Game.Manager.ClubId));
                await NextLook(BetweenLooks);
            }
        });
    }
}
