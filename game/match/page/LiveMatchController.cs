namespace Vantrel.Game;

/// <summary>Leads to a match that the server plays, while it is live.</summary>
/// <param name="Talks">Whether to open the chat of the match at once.</param>
[Page("LiveMatchPage", "Match", Icon.Broadcast, Place = PagePlace.Whole)]
public sealed record ToLiveMatch(int Id, bool Talks = false) : ToWatch(Id);

/// <summary>Shows a match while it is being played. The page begins with the current state of the match, and speeds up when it falls behind.</summary>
public sealed class LiveMatchController : WatchController<ToLiveMatch>, ILiveMatch
{
    /// <summary>The number of balls that may wait to be shown. While there are more, balls aren't animated, so that the page catches up.</summary>
    const int TooMany = 1;
    const float Fast = 3;

    /// <summary>The total number of events after each update from the server, with the time of the update.</summary>
    readonly List<(double At, int Events)> told = [];

    public int Seen => Match.Events.Count;

    /// <summary>
    /// Waits until this page has shown what another manager had seen, who may be some balls ahead, but never ahead of what has been received here.
    /// </summary>
    public async Task UntilSeen(int seen, double ago)
    {
        double moment = Game.Screen!.Time.Real - ago;
        int known = told.FindLast(news => news.At <= moment).Events, events = seen > 0 ? Math.Min(seen, known) : known;
        await Game.Screen.Time.Until(() => Match.Events.Count >= events, BetweenLooks);
    }

    public void HoldBack(Match card)
    {
        if (card.Id != Match.Id) return;
        (card.Status, card.WinnerTeamId, card.RecentEvents) = (Match.Status, Match.WinnerTeamId, Match.LastBallsOf(Match.Events));
        foreach (var innings in Match.BothInnings)
        {
            var (score, overs) = innings.Started ? (innings.Score, Format.Overs(innings.TotalBalls)) : ("", "");
            if (innings.BattingTeamId == card.HomeTeamId) (card.HomeTeamPerformance, card.HomeTeamOvers) = (score, overs);
            else if (innings.BattingTeamId == card.AwayTeamId) (card.AwayTeamPerformance, card.AwayTeamOvers) = (score, overs);
        }
    }

    protected override void Start()
    {
        base.Start();
        WaysBack = [new ToMatch(Args.Id), .. Before];
    }

    /// <summary>Leads back to the page before the match. That can be the summary of another match, with rewards that are still to be collected.</summary>
    protected override void Leave()
    {
        WaysBack = [.. Game.CameThrough.SkipWhile(route => route is ToMatch)];
        Game.GoBackToPages();
    }

    protected override async Task<bool> Arrive()
    {
        if (!await Join()) return false;
        new ChatDoor(this, View.ChatButton).Show(Match.ChatBoxId, Told.UnreadMessages, () =>
        {
            MatchLog.Pressed(Game, "CHAT");
            return new ToChat(Match.ChatBoxId, Match.Pairing) { SeenAbove = View.Cards.Within(View).Top };
        });
        if (Args.Talks) View.ChatButton.Press();
        if (Match.IsOfWorldCup) Game.Events.Log("STARTED_WATCHING_WC_MATCH");
        // a toast, since the assistant would cover a match that goes on
        if (IsOwn && IsLearning && Game.Told.IsNew(MatchLessons.LiveMatch.Told)) Game.Dialogs.ShowBubbleToast(MatchLessons.LiveMatch.Message);
        if (IsAsked) Run(AskOn);
        else Follow(Rooms.OfMatch(Args.Id), CatchUp, Hear);
        Run(ShowSign);
        return true;
    }

    async Task ShowSign()
    {
        for (; !HasEnded || Seen < Known; await RealSeconds(BetweenLooks)) View.Board.Sign = Game.Server.IsSilent ? "Waiting" : "Live";
        View.Board.Sign = "Ended";
    }

    async Task AskOn()
    {
        while (!HasEnded)
        {
            await CatchUp();
            await RealSeconds(Math.Max(1, Told.BallEventTime / 100));
        }
    }

    void Hear(MatchNews news)
    {
        if (news.HasEnded || news.From > Match.LoadedTillTimestamp) Run(CatchUp);
        else Take(news.From, news.Events, news.From + news.Events.Count, ends: false);
    }

    protected override void Take(int from, List<MatchEvent> events, int till, bool ends)
    {
        base.Take(from, events, till, ends);
        told.Add((Game.Screen!.Time.Real, Known));
    }

    protected override Task Complete(Match told) => this.CompleteCards(told);

    protected override async Task ShowNext(MatchEvent step, int waiting)
    {
        Speed.Rush = waiting == 0 ? 1 : Fast;
        await Show(step, isPlayed: waiting <= TooMany);
    }

    protected override async Task LeadOn() =>
        GoOn(IsOwn && await Request(ApiHelper.MatchSummaryData(Args.Id), quiet: true) is { } summary
            ? new ToMatchSummary(Args.Id, Data: summary) : new ToPlayedMatch(Args.Id));
}
