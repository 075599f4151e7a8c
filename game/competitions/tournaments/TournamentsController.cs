/*
 * Draws the fixed competitions at once, then fills the page from two separate loads: the
 * tournament list and the special leaderboards. The list is kept in a field that the later drawing
 * and the button handlers read. After each load of the list, a countdown to the nearest event is
 * started, which ends in another refresh and so keeps the cycle going. A press on a card goes
 * through OpenTournament, which chooses between the tournament's page, a toast, and the details
 * popup with the joining steps of the base class.
 */
namespace Vantrel.Game;

[Page(PageNames.Tournaments, "Tournaments", Icon.Tournament, Feature = Feature.Tournaments, Tab = Tab.Tournament)]
public sealed record ToTournaments : Route;

/// <summary>
/// Lists all competitions other than the league with their prizes and entry fees, and shows the manager's next match.
/// </summary>
public sealed class TournamentsController : TournamentControllerBase<TournamentsView, ToTournaments>
{
    /// <summary>The highest manager level at which the assistant points to the manager's first tournament.</summary>
    const int LastLevelWithAdvice = 6;

    /// <summary>
    /// Starts as an empty page, so that handlers can read it before the first answer. Show replaces
    /// the whole object.
    /// </summary>
    TournamentListPage list = new();
    /// <summary>
    /// The countdown to the next refresh. ScheduleRefresh stops it before starting another, so that
    /// no more than one is pending.
    /// </summary>
    Routine? nextRefresh;

    protected override void OnStart()
    {
        Game.Events.LogSalesEvent($"TOURNAMENTS_PAGE_VISITED_{Game.Manager.ManagerLevel}_{Game.Manager.Glintcoins}");
        // Reads the list when pressed, not now, so the help text comes from the latest load.
        View.RulesButton.Pressed = () => Game.Dialogs.ShowHelp(list.HelpMessage);
        ShowCompetitions();
        Wire(View.Champions.ChallengerCupLink, new ToTournament(ShowChampions: true));
        Wire(
            View.Champions.ShareWinnersButton,
            () => Game.Images.ShareScreenshot("Recent tournament winners", ""),
            "TOURNAMENT_HOF_SHARE_CLICKED"
        );
        View.Champions.ShareBoardButton.Pressed = ShareBoard;
        base.OnStart();
    }

    /// <summary>Shows the competitions that aren't tournaments.</summary>
    void ShowCompetitions()
    {
        // This note stands in until the list arrives. If the list has no card for the Challenger
        // Cup, it stays.
        ShowChallengerCup("Once a season");
        ShowCompetition(
            View.IndependenceCup,
            CupStyle.Independence,
            "Independence Cup",
            "Up to 5 teams",
            new ToIndependenceCup(),
            Feature.None
        );
        ShowCompetition(
            View.YouthCup,
            CupStyle.Youth,
            "Youth Cup",
            "Players under 20",
            new ToYouthCup(),
            Feature.YouthCup
        );
        ShowCompetition(
            View.WorldCup,
            CupStyle.World,
            "World cup",
            "The fantasy league",
            new ToFantasyLeague(),
            Feature.Tournaments
        );
        ShowCompetition(
            View.T20Pool,
            CupStyle.Blitz,
            "T20 pool",
            "Against anyone",
            new ToPlayNowPool("challenge_from_page_layout"),
            Feature.T20Pool
        );
        View.ShowOthers();
    }

    void ShareBoard()
    {
        // Index 0 must mean the runs here, in the labels of the control and in
        // TournamentChampions.ShowBoard alike; reordering the boards means changing all three.
        bool isAboutRuns = View.Champions.Boards.SelectedIndex == 0;
        var (eventPart, subject) = isAboutRuns ? ("RUNS", "runs") : ("CENTURIES", "hundreds");
        Game.Events.Log($"SPECIAL_PCC_TOURNAMENT_MOST_{eventPart}_SHARE_CLICKED");
        Game.Images.ShareScreenshot($"Most {subject} in tournaments", "");
    }

    void ShowChallengerCup(string note, string timing = "", int timeLeft = 0) =>
        ShowCompetition(
            View.ChallengerCup,
            CupStyle.Challenger,
            "Challenger Cup",
            note,
            new ToChallengerCup(),
            Feature.ChallengerCup,
            timing,
            timeLeft
        );

    void ShowCompetition(
        TrophyTile tile,
        CupStyle cup,
        string name,
        string note,
        Route route,
        Feature feature,
        string timing = "",
        int timeLeft = 0
    )
    {
        // Null means that the feature is open, while a number is the level that unlocks it.
        tile.Show(cup, name, note, isLocked: Game.LockedUntilLevel(feature) != null, timing, timeLeft);
        tile.Pressed = () =>
        {
            // Asks again at the press instead of reusing the answer from the drawing, so a change
            // of level since then counts.
            if (Game.LockedUntilLevel(feature) is { } level)
                Game.Dialogs.ShowAssistantToast($"This tournament will unlock at manager level {level}");
            else
                Game.Go(route);
        };
    }

    protected override void Refresh()
    {
        Load(View, ApiHelper.GetTournaments(), Show);
        Run(LoadBoards);
    }

    async Task LoadBoards()
    {
        // Without an answer, the boards stay as they are, and the rest of the page doesn't depend
        // on them.
        if (await Request(ApiHelper.GetSpecialTournamentLeaderboardData(""), quiet: true) is not { } boards)
            return;
        View.Part.UpdateContents(() => View.Champions.Show(boards, OwnTeamId));
        View.Champions.InfoButton.Tip = () => new Hint(boards.LeaderboardDescription, boards.LeaderboardTitle);
    }

    void Show(TournamentListPage data)
    {
        // Must come first: ShowMainTournament, HasNextMatch and ScheduleRefresh read the field,
        // not the parameter, and would otherwise use the previous list.
        list = data;
        ShowMainTournament();
        View.Show(list);
        View.Champions.Show(list.LatestWinners);
        var challengerCup = list.TournamentCards.Find(card => card.Type == TournamentsView.ChallengerCupType);
        if (challengerCup != null)
            ShowChallengerCup(challengerCup.PrizeText, challengerCup.CustomMessage, challengerCup.TimeLeft);
        Wire(View.LostTournament, new ToTournament(list.LostTournamentId));
        // Follows View.Show, so that the handlers go to the tiles of the list just shown.
        foreach (var (card, tile) in View.Tiles)
            tile.Pressed = () => OpenTournament(card);
        ScheduleRefresh();
    }

    /// <summary>
    /// Refreshes the page at the next event: the draw of a cup, a change to the special tournaments, or the start of a
    /// match.
    /// </summary>
    void ScheduleRefresh()
    {
        // A refresh can also come from elsewhere, such as a refused entry, while the old countdown
        // is still running. Without this, countdowns would pile up, each causing its own requests.
        nextRefresh?.Stop();
        int[] countdowns =
        [
            list.SpecialTournamentsTimeLeft,
            list.NextMatch.TimeLeft,
            .. list.TournamentCards.Select(card => card.TimeLeft),
        ];
        // Countdowns of 0 or less are ignored. With 0, 340, -1 and 90, the nearest event is 90
        // seconds away. If nothing is left, DefaultIfEmpty supplies a 0, so that Min doesn't throw
        // and no refresh is scheduled.
        int secondsLeft = countdowns.Where(seconds => seconds > 0).DefaultIfEmpty().Min();
        // The extra second lets the event pass before the new data is requested: 90 seconds become
        // 91.
        if (secondsLeft > 0)
            nextRefresh = Run(() => RefreshIn(secondsLeft + 1));
    }

    async Task RefreshIn(int seconds)
    {
        await Countdown(seconds);
        Refresh();
    }

    /// <summary>
    /// Shows the tournament that the manager has entered. If there is none, shows one to which another manager has
    /// invited them, or else the first one that they can join.
    /// </summary>
    void ShowMainTournament()
    {
        var cards = list.TournamentCards;
        // If several cards are registered, the one with the least time left wins. MinBy gives null
        // if there are none.
        var ownCard = cards.Where(card => card.IsUserAlreadyRegistered).MinBy(card => card.TimeLeft);
        // A card counts as an invitation if it can be joined and carries a custom message. Special
        // tournaments are allowed here, but not in the fallback below.
        var invitation = cards.Find(card => card is { CanRegister: true, CustomMessage: not "" });
        var firstOpenCard = cards.Find(card => card is { CanRegister: true, IsSpecialTournament: false });

        // The separate line is needed only if the manager's own tournament takes the main place.
        // Otherwise the invitation itself becomes the main card.
        View.Invitation.Active = ownCard != null && invitation != null;
        if (invitation != null)
        {
            View.Invitation.Text = $"{invitation.TournamentTitle}: {invitation.CustomMessage}";
            View.Invitation.Pressed = () => OpenTournament(invitation);
        }

        var mainCard = ownCard ?? invitation ?? firstOpenCard;
        View.Main.Active = mainCard != null;
        if (mainCard != null)
            ShowMainTournament(mainCard, hasEntered: ownCard != null);
    }

    void ShowMainTournament(TournamentCard card, bool hasEntered)
    {
        var match = list.NextMatch;
        // Counts down to the next match if there is one, or else to the time on the card.
        int timeLeft = HasNextMatch ? match.TimeLeft : card.TimeLeft;
        if (hasEntered)
        {
            string buttonText = match.IsLive ? "Watch" : "View cup";
            ShowMainBanner(card, DescribeNextMatch(), timeLeft, buttonText);
            // The same button is reused after each refresh, so the fee shown before joining has to
            // be cleared.
            View.Main.Button.Cost = null;
        }
        else
        {
            ShowMainBanner(card, DescribeOffer(card), timeLeft, "Join");
            View.Main.Button.Cost = (Currency.Glintcoins, $"{card.EntryFee}");
            AdviseToJoin(card);
        }
        View.Main.Pressed = () => OpenTournament(card);
        // Only the button leads to a live match; a press elsewhere on the banner opens the
        // tournament.
        View.Main.Button.Pressed = () =>
        {
            if (match.IsLive)
                Game.Go(new ToMatch(match.Id, HasMatchStarted: true));
            else
                OpenTournament(card);
        };
    }

    void ShowMainBanner(TournamentCard card, string news, int timeLeft, string buttonText) =>
        View.Main.Show(CupStyle.Of(card), news, card.TournamentTitle, timeLeft: timeLeft, buttonText: buttonText);

    /// <summary>Whether the manager has a match in a tournament that has been drawn.</summary>
    bool HasNextMatch => list.NextMatch.HomeTeamId != 0;

    string DescribeNextMatch()
    {
        var match = list.NextMatch;
        // Completed by the countdown that the banner shows with it.
        if (!HasNextMatch)
            return "Draw in";
        if (match.IsLive)
            return $"{list.NextMatchRound} · live now";
        return $"{list.NextMatchRound} against {match.SidesOf(OwnTeamId).Opponent.Name}";
    }

    /// <summary>
    /// A custom message takes precedence; without one, the text names the amount of the first place
    /// prize.
    /// </summary>
    static string DescribeOffer(TournamentCard card) =>
        card.CustomMessage != "" ? card.CustomMessage : $"{PlacePrize.Of(card)[0].Amount} for the winner";

    /// <summary>Lets the assistant point new managers to a tournament that they can afford.</summary>
    void AdviseToJoin(TournamentCard card)
    {
        // Level 6 still gets the advice, but level 7 only if hints are repeated. A balance equal
        // to the fee is enough: 50 Glintcoins suffice for a fee of 50.
        bool needsAdvice = Game.Manager.ManagerLevel <= LastLevelWithAdvice || Game.SeenHints.AreRepeated;
        if (needsAdvice && Game.Manager.Glintcoins >= card.EntryFee)
            Game.Assistant.ShowGesture(TournamentLessons.First, View.Main.Button);
    }

    void OpenTournament(TournamentCard card)
    {
        // the details of a beginners' tournament can be seen even by managers who are too experienced for it
        bool isClosed = !card.IsOpenToUser && card.TournamentType != "beginner";
        // The order matters. A registered manager reaches the tournament even if the card is
        // closed to newcomers. A beginners' card that isn't open passes both toasts, as the second
        // one requires an open card, and ends in the details.
        if (card.IsUserAlreadyRegistered)
            Game.Go(new ToTournament(card.TournamentId));
        else if (isClosed)
            Game.Dialogs.ShowToast(card.LockDescription);
        else if (card.IsOpenToUser && card.WhyNoEntry != "")
            Game.Dialogs.ShowAssistantToast(card.WhyNoEntry);
        else
        {
            Game.Events.LogSalesEvent(
                $"TOURNAMENT_{card.TournamentType.ToUpperInvariant()}_ENTRY_FEE_{card.EntryFee}_CLICKED"
            );
            // Takes the running time from the tile, so the card needs an entry in View.Tiles, even
            // if it was opened from the banner or the invitation.
            ShowDetails(card, View.Tiles[card].TimeLeft, list.LatestWinners);
        }
    }
}
