namespace Vantrel.Game;

/// <summary>Leads to the result of a match between two clubs.</summary>
/// <param name="Part">The tab to open, by its number in <see cref="MatchResultView"/>. -1 for the default.</param>
[Page("PlayedMatchPage", "Result", Icon.Cricket, Tab = Tab.Tournament)]
public sealed record ToPlayedMatch(int Id, int Part = -1) : Route, IMatchResultRoute;

public sealed class MatchResultController : BaseController<MatchResultView, ToPlayedMatch>
{
    /// <summary>The lowest manager level at which results can be shared.</summary>
    const int MinSharingLevel = 3;

    /// <summary>The highest manager level at which it is logged which tabs are opened.</summary>
    const int MaxLoggedLevel = 3;

    /// <summary>The names that are logged when a new manager opens a tab, by the number of the tab.</summary>
    static readonly string[][] loggedNames =
    [
        ["WORM", "MANHATTAN", "PARTNERSHIP"],
        ["INNINGS"],
        ["INNINGS"],
        ["COMMENTARY"],
    ];

    ChatLink chat = null!;

    protected override void OnStart()
    {
        chat = new(this, View.ChatButton);
        View.ShareButton.Active = Game.Manager.ManagerLevel >= MinSharingLevel;
        if (Game.Manager.ManagerLevel <= MaxLoggedLevel)
            LogTabs();
        Load(View, ApiHelper.GetMatch(Args.Id), ShowMatch, complete: page => this.LoadScorecards(page.Match));
    }

    void LogTabs()
    {
        // the page itself opens the first tab. Only log this if the manager has asked for that tab
        bool isRequested = Args.Part >= 0;
        View.Tabs.Changed += tab =>
        {
            if (isRequested)
                foreach (string name in loggedNames[tab])
                    Game.Events.LogForNewManager($"SUMMARY_{name}_CLICKED");
            isRequested = true;
        };
    }

    void ShowMatch(MatchViewPage page)
    {
        View.Show(page, Game.Manager.ClubId);
        View.Tabs.Select(Math.Max(MatchResultView.Story, Args.Part));
        WireBookmark(View.BookmarkButton, "Match", page.Match.Id, page.BookmarkId);
        chat.SetChat(page.Match.ChatBoxId, page.UnreadMessages, () =>
            new ToChat(page.Match.ChatBoxId, page.Match.Pairing)
        );
        WireButtons(page.Match);
    }

    void WireButtons(Match match)
    {
        Wire(View.ChallengeButton, new ToChallenge(match.WinnerTeamId, "Instant", "challenge_from_match_view_instant"));
        Wire(View.WatchButton, new ToReplay(match.Id));
        // keep this page out of the history, so that going back once leaves both the result and the summary, however
        // often the manager has switched
        View.SummaryButton.Pressed = () => Game.Go(new ToMatchSummary(match.Id) { DontAddLastPageToStack = true });
        Wire(
            View.ShareButton,
            () => Game.Images.ShareScreenshot("Finished match", match.GetShareDescription()),
            "MATCH_SUMMARY_SHARE_CLICKED"
        );
    }

    /// <summary>Updates the bookmark, which may have been removed on another page.</summary>
    protected override void OnResumed()
    {
        if (View.Part.HasContents)
            Load(View, ApiHelper.GetMatch(Args.Id), page =>
                WireBookmark(View.BookmarkButton, "Match", page.Match.Id, page.BookmarkId)
            );
    }
}
