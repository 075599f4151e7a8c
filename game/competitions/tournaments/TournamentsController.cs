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

    TournamentListPage list = new();
    Routine? nextRefresh;

    protected override void OnStart()
    {
        Game.Events.LogPurchase($"TOURNAMENTS_PAGE_VISITED_{Game.Manager.ManagerLevel}_{Game.Manager.Glintcoins}");
        View.RulesButton.Pressed = () => Game.Dialogs.ShowHelp(list.HelpMessage);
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
        Wire(View.Champions.ChallengerCupLink, new ToTournament(ShowChampions: true));
        Wire(
            View.Champions.ShareWinnersButton,
            () => Game.Images.ShareScreenshot("Recent tournament winners", ""),
            "TOURNAMENT_HOF_SHARE_CLICKED"
        );
        View.Champions.ShareBoardButton.Pressed = ShareBoard;
        base.OnStart();
    }

    void ShareBoard()
    {
        var (log, subject) =
            View.Champions.Boards.SelectedIndex == 0 ? ("RUNS", "runs by a batsman") : ("CENTURIES", "centuries");
        Game.Events.Log($"SPECIAL_PCC_TOURNAMENT_MOST_{log}_SHARE_CLICKED");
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
        tile.Show(cup, name, note, closed: Game.LockedUntilLevel(feature) != null, timing, timeLeft);
        tile.Pressed = () =>
        {
            if (Game.LockedUntilLevel(feature) is { } level)
                Game.Dialogs.ShowAssistantToast($"This tournament will unlock at manager level {level}");
            else
                Game.Go(route);
        };
    }

    protected override void Refresh()
    {
        Load(View, ApiHelper.GetTournaments(), Show);
        Run(async () =>
        {
            if (await Request(ApiHelper.GetSpecialTournamentLeaderboardData(""), quiet: true) is not { } boards)
                return;
            View.Part.UpdateContents(() => View.Champions.Show(boards, OwnTeamId));
            View.Champions.InfoButton.Tip = () => new Hint(boards.LeaderboardDescription, boards.LeaderboardTitle);
        });
    }

    void Show(TournamentListPage data)
    {
        list = data;
        ShowMain();
        View.Show(data);
        View.Champions.Show(data.LatestWinners);
        if (data.TournamentCards.Find(card => card.Type == "CORPORATE") is { } great)
            ShowChallengerCup(great.PrizeText, great.CustomMessage, great.TimeLeft);
        Wire(View.LostTournament, new ToTournament(data.LostTournamentId));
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
        nextRefresh?.Stop();
        int[] left =
        [
            list.SpecialTournamentsTimeLeft,
            list.NextMatch.TimeLeft,
            .. list.TournamentCards.Select(card => card.TimeLeft),
        ];
        if (left.Where(seconds => seconds > 0).DefaultIfEmpty().Min() is > 0 and var soonest)
            nextRefresh = Run(async () =>
            {
                await Countdown(soonest + 1);
                Refresh();
            });
    }

    /// <summary>
    /// Shows the tournament that the manager has entered. If there is none, shows one to which another manager has
    /// invited them, or else the first one that they can join.
    /// </summary>
    void ShowMain()
    {
        var own = list.TournamentCards.Where(card => card.IsUserAlreadyRegistered).MinBy(card => card.TimeLeft);
        var invitation = list.TournamentCards.Find(card => card is { CanRegister: true, CustomMessage: not "" });
        View.Invitation.Active = own != null && invitation != null;
        if (invitation != null)
        {
            View.Invitation.Text = $"{invitation.TournamentTitle}: {invitation.CustomMessage}";
            View.Invitation.Pressed = () => OpenTournament(invitation);
        }
        var card = own
            ?? invitation
            ?? list.TournamentCards.Find(card => card is { CanRegister: true, IsSpecialTournament: false });
        View.Main.Active = card != null;
        if (card == null)
            return;
        var match = list.NextMatch;
        string kind =
            own == null
                ? card.CustomMessage != ""
                    ? card.CustomMessage
                    : $"{PlacePrize.Of(card)[0].Amount} for the winner"
                : match.HomeTeamId == 0
                    ? "Draw in"
                    : match.IsLive
                        ? $"{list.NextMatchRound} · live now"
                        : $"{list.NextMatchRound} against {match.SidesOf(OwnTeamId).Opponent.Name}";
        View.Main.Show(
            CupStyle.Of(card),
            kind,
            card.TournamentTitle,
            timeLeft: match.HomeTeamId == 0 ? card.TimeLeft : match.TimeLeft,
            buttonText: own == null ? "Join"
                : match.IsLive ? "Watch"
                : "View cup"
        );
        View.Main.Button.Cost = own == null ? (Currency.Glintcoins, $"{card.EntryFee}") : null;
        if (
            own == null
            && Game.Manager.Glintcoins >= card.EntryFee
            && (Game.Manager.ManagerLevel <= LastLevelWithAdvice || Game.SeenHints.AreRepeated)
        )
            Game.Assistant.ShowGesture(TournamentLessons.First, View.Main.Button);
        View.Main.Pressed = () => OpenTournament(card);
        View.Main.Button.Pressed = () =>
        {
            if (match.IsLive)
                Game.Go(new ToMatch(match.Id, HasMatchStarted: true));
            else
                OpenTournament(card);
        };
    }

    void OpenTournament(TournamentCard card)
    {
        if (card.IsUserAlreadyRegistered)
            Game.Go(new ToTournament(card.TournamentId));
        else if (!card.IsOpenToUser && card.TournamentType != "beginner")
            Game.Dialogs.ShowToast(card.LockDescription);
        else if (card.IsOpenToUser && card.WhyNoEntry != "")
            Game.Dialogs.ShowAssistantToast(card.WhyNoEntry);
        else
        {
            Game.Events.LogPurchase(
                $"TOURNAMENT_{card.TournamentType.ToUpperInvariant()}_ENTRY_FEE_{card.EntryFee}_CLICKED"
            );
            ShowDetails(card, View.Tiles[card].TimeLeft, list.LatestWinners);
        }
    }
}
