namespace Vantrel.Game;

/// <summary>A match between two clubs that has been played.</summary>
/// <param name="Part">The tab that the manager has asked for, as <see cref="MatchAfterView"/> numbers them; -1: none.</param>
[Page("PlayedMatchPage", "Result", Icon.Cricket, Tab = Tab.Tournament)]
public sealed record ToPlayedMatch(int Id, int Part = -1) : Way, IToResult;

public sealed class MatchAfterController : BaseController<MatchAfterView, ToPlayedMatch>
{
    /// <summary>From this level on, managers have something to show to others.</summary>
    const int FirstLevelThatShares = 3;

    /// <summary>What new managers turn to is logged, by the parts of the page.</summary>
    static readonly string[][] read = [["WORM", "MANHATTAN", "PARTNERSHIP"], ["INNINGS"], ["INNINGS"], ["COMMENTARY"]];

    protected override void Start()
    {
        var chat = new ChatDoor(this, View.ChatButton);
        bool isNew = Game.Manager.ManagerLevel <= FirstLevelThatShares, asks = Given.Part >= 0;
        View.ShareButton.Active = Game.Manager.ManagerLevel >= FirstLevelThatShares;
        View.Parts.Changed += part =>
        {
            foreach (string what in isNew && asks ? read[part] : []) Game.Events.LogNewUser($"SUMMARY_{what}_CLICKED");
            asks = true;
        };
        Load(View, ApiHelper.MatchView(Given.Id), page =>
        {
            var match = page.Match;
            View.Show(page, Game.Manager.ClubId);
            View.Parts.Choose(Math.Max(MatchAfterView.Story, Given.Part));
            Wire(View.ChallengeButton, new ToChallenge(match.WinnerTeamId, "Instant", "challenge_from_match_view_instant"));
            Wire(View.WatchButton, new ToReplay(match.Id));
            // who looks at both in turn still comes back with one step
            View.SummaryButton.Pressed = () => Game.Go(new ToMatchSummary(match.Id) { DontAddLastPageToStack = true });
            WireBookmark(View.BookmarkButton, "Match", match.Id, page.BookmarkId);
            chat.Show(match.ChatBoxId, page.UnreadMessages, () => new ToChat(match.ChatBoxId, match.Pairing));
            Wire(View.ShareButton, () => Game.Images.ShareScreenshot("Ended Match", match.GetShareDescription()), "MATCH_SUMMARY_SHARE_CLICKED");
        }, complete: page => this.CompleteCards(page.Match));
    }

    /// <summary>Its bookmark may have been removed from the list meanwhile.</summary>
    protected override void ShownAgain()
    {
        if (View.Part.HasContents)
            Load(View, ApiHelper.MatchView(Given.Id), page => WireBookmark(View.BookmarkButton, "Match", page.Match.Id, page.BookmarkId));
    }
}
