namespace Vantrel.Game;

/// <param name="DefaultTab"><see cref="Eleven"/> for the manager's eleven. Any other value opens the tab about the
/// world cup itself.</param>
/// <param name="Id">The ID of a world cup in which the manager's club has played, or 0. If set, the page opens with the
/// tab about the world cup.</param>
/// <param name="Day">The ID of the match day to show first, or 0 for the latest.</param>
[Page(PageNames.FantasyLeague, "Fantasy league", Icon.Cards, Feature = Feature.Tournaments, Tab = Tab.Tournament)]
[InMenu(MenuSection.Compete, 5, "COMPETITION_FANTASY_LEAGUE_CLICKED")]
public sealed record ToFantasyLeague(string DefaultTab = ToFantasyLeague.Eleven, int Id = 0, int Day = 0) : Route
{
    public const string Eleven = "Fantasy";
}

/// <summary>Leads to the result of the manager's eleven on a match day.</summary>
[Page(PageNames.FantasyDay, "Fantasy league", Icon.Cards, Feature = Feature.Tournaments)]
public sealed record ToFantasyDay(int Id) : Route
{
    protected internal override Route Resolve(GameManager game) =>
        new ToFantasyLeague(Day: Id) { DontAddLastPageToStack = DontAddLastPageToStack };
}

/// <summary>
/// Lets the manager choose an eleven for each match day of the world cup, and shows how many points it scores.
/// </summary>
public sealed class FantasyLeagueController : CupControllerBase<FantasyLeagueView, ToFantasyLeague>
{
    // the indexes of the tabs
    const int ElevenTab = 0;
    const int RankingsTab = 1;
    const int GroupsTab = 2;
    const int CupTab = 3;

    /// <summary>The <see cref="chosenDay"/> while there are no match days.</summary>
    const int NoDay = -1;

    /// <summary>
    /// The beginning of the preference key that tells whether the manager has answered the welcome question. The ID of
    /// the cup's last match day follows.
    /// </summary>
    const string AnsweredKeyPrefix = "show_popup_for_fantasy_league_for_match_day_id_";

    FantasyLeagueData days = new();
    FantasyLeagueMatchDayData day = new();
    FantasyLeagueSquadPlayersData squad = new();
    List<WorldCupGroup> groups = [];
    WorldCupMatchesData cup = new();

    // the indexes of the match days that the tabs with the eleven and with the rankings show
    int chosenDay = NoDay;
    int rankedDay;

    /// <summary>The index of the club whose players the manager last saw while choosing the eleven.</summary>
    int clubIndex;
    Routine? squadRequest;
    Routine? pointsUpdate;

    /// <summary>
    /// The preference key of a postponed welcome question, or empty. The question is postponed if the manager wants to
    /// play for Glintcoins, but doesn't have enough of them.
    /// </summary>
    string postponedKey = "";

    int DayId => days.MatchDayIds[chosenDay];

    /// <summary>The index of the last match day that has begun.</summary>
    int LatestDay => Math.Max(0, days.DaysBegun - 1);

    /// <summary>The index of the last match day, which may not have begun yet.</summary>
    int LastDay => days.MatchDayIds.Count - 1;

    /// <summary>Cancels the choice of a captain, instead of leaving the page.</summary>
    public override bool OnBack()
    {
        if (View.Eleven.CaptainButton is not { IsOn: true, IsVisible: true } captain)
            return false;
        captain.IsOn = false;
        return true;
    }

    protected override void OnStart()
    {
        WireEleven();
        View.CountdownCompleted = Refresh;
        View.Rankings.TeamPressed = teamId => Game.Go(new ToTeam(teamId, "fantasy_league"));
        View.Rankings.MatchDay.Changed += index =>
        {
            rankedDay = index;
            LoadRankings();
        };
        View.GroupChoice.Changed += group =>
        {
            View.Show(groups, group, OwnTeamId);
            SubscribeToMatches();
        };
        View.Tabs.Changed += _ =>
        {
            SubscribeToMatches();
            Run(Welcome);
        };
        if (Args.Id > 0 || Args.DefaultTab != ToFantasyLeague.Eleven)
            View.Tabs.SelectedIndex = CupTab;
        base.OnStart();
    }

    void WireEleven()
    {
        var eleven = View.Eleven;
        eleven.MatchDay.Changed += ChooseDay;
        eleven.NextButton.Pressed = () => ChooseDay(LastDay);
        eleven.ChooseButton.Pressed = () => Run(() => EditSquad());
        eleven.FreePlacePressed = isBatsman => Run(() => EditSquad(startsWithBatsmen: isBatsman));
        eleven.PlayForCoins.Pressed = () => Run(JoinPaidGroup);
        eleven.CaptainChosen = player => Run(() => MakeCaptain(player));
        eleven.CaptainButton.Changed += OnCaptainButtonChanged;
        eleven.CountdownCompleted = Refresh;
    }

    /// <summary>Cancels the choice of a captain if there are no players to choose from.</summary>
    void OnCaptainButtonChanged(bool isOn)
    {
        if (!isOn || squad.Players.Count > 0)
            return;
        View.Eleven.CaptainButton.IsOn = false;
        Game.Dialogs.ShowToast(Refusals.NoFantasySquad);
    }

    protected override void Refresh()
    {
        Load(View, ApiHelper.GetFantasyMatchDays(), Show);
        Load(View.Tabs[CupTab], ApiHelper.GetWorldCupMatchesList(), data =>
        {
            cup = data;
            View.Show(cup, OwnTeamId);
            SubscribeToMatches();
        });
    }

    /// <summary>
    /// Shows the match days. Scheduling another day doesn't change the selected one. Rankings that show the latest day
    /// move on to the next day once it has begun.
    /// </summary>
    void Show(FantasyLeagueData data)
    {
        int earlierDayId = chosenDay == NoDay ? Args.Day : DayId;
        bool followsLatest = rankedDay == LatestDay;
        days = data;
        chosenDay = days.MatchDayIds.IndexOf(earlierDayId);
        if (days.MatchDayIds.Count == 0)
        {
            ShowNextDraw();
            return;
        }
        if (chosenDay == NoDay || followsLatest)
            rankedDay = LatestDay;
        if (chosenDay == NoDay)
            chosenDay = LastDay;
        LoadDay();
        LoadRankings();
        LoadGroups();
        Run(Welcome);
    }

    void ShowNextDraw()
    {
        string message =
            "The best clubs compete for the world cup, and you pick an eleven from all of them. "
            + $"The next draw is in {Quantity.OfWait(days.TimeToNextCup)}.";
        foreach (int tab in new[] { ElevenTab, RankingsTab, GroupsTab })
            View.Tabs[tab].ShowMessage(message, icon: Icon.Earth);
    }

    /// <summary>Loads the groups of the cup. The first one to be shown is that of the manager's club.</summary>
    void LoadGroups() => Load(View.Tabs[GroupsTab], ApiHelper.GetWorldCupGroupsData(), data =>
        {
            groups = data.Groups;
            int selected = View.GroupChoice.SelectedIndex;
            if (selected < 0)
                selected = groups.FindIndex(group => group.Teams.Exists(team => team.Id == OwnTeamId));
            View.Show(groups, Math.Max(0, selected), OwnTeamId);
            SubscribeToMatches();
        });

    void ChooseDay(int index)
    {
        chosenDay = index;
        clubIndex = 0;
        day = new();
        squad = new();
        LoadDay();
    }

    /// <summary>
    /// Loads the selected day's matches and the manager's eleven, and shows both at once. Without the eleven, the page
    /// would first say that the manager had missed the day.
    /// </summary>
    void LoadDay()
    {
        squadRequest?.Stop();
        Load(View.Tabs[ElevenTab], ApiHelper.GetFantasyMatches(DayId), ShowDay, complete: LoadSquadOfDay);

        void ShowDay(FantasyLeagueMatchDayData data)
        {
            day = data;
            View.Eleven.Show(days, chosenDay);
            View.Eleven.Show(day, OwnTeamId);
            View.Eleven.Show(squad);
            SubscribeToMatches();
        }

        async Task LoadSquadOfDay(FantasyLeagueMatchDayData data)
        {
            if (await Request(ApiHelper.GetFantasySquad(DayId), quiet: true) is { } answer)
                squad = answer;
        }
    }

    /// <summary>Keeps the scores of the matches on the open tab up to date.</summary>
    void SubscribeToMatches()
    {
        switch (View.Tabs.SelectedIndex)
        {
            case GroupsTab:
                if (groups.ElementAtOrDefault(View.GroupChoice.SelectedIndex) is { } group)
                    SubscribeToScores(group.Matches, _ => View.ShowMatches(group, OwnTeamId), Refresh);
                break;
            case CupTab:
                SubscribeToScores(cup.Matches, UpdateCup, Refresh);
                break;
            default:
                SubscribeToScores(day.Matches, _ => UpdateDay(), Refresh);
                break;
        }
    }

    void UpdateCup(Match match)
    {
        foreach (var tie in cup.Knockouts.Ties.Where(tie => tie.MatchId == match.Id))
        {
            tie.HomeTeamScore = match.HomeTeamScore;
            tie.AwayTeamScore = match.AwayTeamScore;
        }
        View.Show(cup, OwnTeamId);
    }

    void UpdateDay()
    {
        View.Eleven.Show(day, OwnTeamId);
        if (pointsUpdate is not { IsRunning: true })
            pointsUpdate = Run(UpdatePoints);
    }

    /// <summary>
    /// Updates the fantasy points after an event in a match. Waits a few seconds first, so that several events need
    /// only one request.
    /// </summary>
    async Task UpdatePoints()
    {
        const double Delay = 5;
        await RealSeconds(Delay);
        int requestedDayId = DayId;
        var answer = await Request(ApiHelper.GetFantasySquad(requestedDayId), quiet: true);
        if (answer != null && requestedDayId == DayId)
            ShowSquad(answer);
        LoadRankings();
    }

    void ShowSquad(FantasyLeagueSquadPlayersData newSquad)
    {
        squad = newSquad;
        View.Eleven.Show(squad);
    }

    /// <summary>
    /// Refreshes the eleven after the manager has changed it. The request is cancelled if they choose another day.
    /// </summary>
    void LoadSquad()
    {
        squadRequest?.Stop();
        squadRequest = Run(async () =>
        {
            if (await Request(ApiHelper.GetFantasySquad(DayId)) is { } answer)
                ShowSquad(answer);
        });
    }

    void LoadRankings()
    {
        View.Rankings.MatchDay.Options = [.. days.MatchDayNames];
        View.Rankings.MatchDay.SelectedIndex = rankedDay;
        var request = ApiHelper.GetFantasyLeagueLeaderboardData(days.MatchDayIds[rankedDay]);
        Load(View.Tabs[RankingsTab], request, boards => View.Rankings.Show(boards, OwnTeamId));
    }

    /// <summary>
    /// Explains the league to managers who are new to this cup, and asks whether they want to play for reputation or
    /// for Glintcoins.
    /// </summary>
    async Task Welcome()
    {
        if (!days.ShowWelcome || View.Tabs.SelectedIndex != ElevenTab)
            return;
        string answeredKey = AnsweredKeyPrefix + days.MatchDayIds[LastDay];
        bool isAnswered = Game.Preferences.GetInt(answeredKey) != 0;
        // a manager who couldn't pay the fee is asked again once they can
        bool isPostponed = answeredKey == postponedKey && Game.Manager.Glintcoins < days.EntryFee;
        if (isAnswered || isPostponed)
            return;
        // stored before the manager answers, so that a refresh of the page doesn't ask again
        Game.Preferences.SetInt(answeredKey, 1);
        // the question is about the latest match day, so show that one
        if (chosenDay < LastDay)
            ChooseDay(LastDay);

        if (await ChooseGroup() == JoinResult.Failed)
        {
            postponedKey = answeredKey;
            Game.Preferences.SetInt(answeredKey, 0);
        }
    }

    /// <summary>
    /// Asks whether the manager wants to play for reputation, which is free, or for Glintcoins. If they don't want to pay
    /// the fee after all, they are asked again.
    /// </summary>
    async Task<JoinResult> ChooseGroup()
    {
        string question =
            $"Choose the best eleven from all the clubs. {days.Rules}\n\nPlaying for reputation is free. "
            + $"Put in {days.EntryFee} Glintcoins, and you can win even more of them. Which will it be?";
        string forGlintcoins = $"For {days.EntryFee} Glintcoins";
        while (true)
        {
            string? answer = await Game.Dialogs.Ask("The world cup is on!", question, forGlintcoins, "For reputation");
            if (answer != forGlintcoins)
                return JoinResult.Declined;
            var result = await JoinPaidGroup();
            if (result != JoinResult.Declined)
                return result;
        }
    }

    enum JoinResult
    {
        Joined,
        Failed,

        /// <summary>The manager didn't want to pay the fee.</summary>
        Declined,
    }

    /// <summary>Joins the group that plays for Glintcoins, if the manager confirms the fee.</summary>
    async Task<JoinResult> JoinPaidGroup()
    {
        const string FailureEvent = "FANTASY_LEAGUE_GROUP_FAILED";
        const string Referral = "FantasyLeague";
        if (!Game.CheckGlintcoins(days.EntryFee, FailureEvent, Referral))
            return JoinResult.Failed;
        if (!await Game.Dialogs.Confirm("Play for Glintcoins", days.EntryFeeText))
            return JoinResult.Declined;
        var answer = await Request(ApiHelper.JoinFantasyGroup(DayId), refused: refusal =>
            Game.ShowEntryRefusal(refusal, FailureEvent, Referral)
        );
        if (answer == null)
            return JoinResult.Failed;
        Game.Dialogs.ShowToast(answer);
        // make the rankings show the match day whose group the manager has just joined
        rankedDay = chosenDay;
        Refresh();
        return JoinResult.Joined;
    }

    /// <param name="startsWithBatsmen">True to start with the batsmen, false to start with the bowlers, or null to
    /// start with whichever are missing.</param>
    async Task EditSquad(bool? startsWithBatsmen = null)
    {
        var clubs = day.Teams;
        // wait until the saved eleven has been loaded, or it would be overwritten
        if (clubs.Count == 0 || !squad.CanChangeTeam)
            return;
        if (clubIndex >= clubs.Count)
            clubIndex = 0;
        // remember the match day, as the page may switch to the next one while the manager chooses
        int dayId = DayId;
        var eleven = squad.Players.Count > 0 ? squad.Players : squad.ProposedPlayers;
        var popup = new FantasySquadView(eleven, clubs, clubIndex)
        {
            StartsWithBatsmen = startsWithBatsmen,
            PlayerRefused = whyNot => Game.Dialogs.ShowToast(whyNot),
        };
        Routine? clubRequest = null;
        popup.ClubChosen = ShowClub;
        popup.SaveButton.Pressed = () => Run(() => Save(popup, dayId));
        Game.Dialogs.ConfirmDiscarding(popup, "You haven't saved them yet.", () =>
            string.Join(' ', popup.Squad.Select(player => player.Id).Order())
        );
        Show(popup);
        ShowClub(clubIndex);
        await popup.UntilClosed();

        void ShowClub(int index)
        {
            clubIndex = index;
            clubRequest?.Stop();
            clubRequest = Run(() => LoadPlayers(clubs[index]));
        }

        async Task LoadPlayers(FantasyLeagueTeam club)
        {
            if (await Request(ApiHelper.GetFantasyLeagueTeamPlayers(club.Id, dayId)) is { } clubWithPlayers)
                popup.Show(clubWithPlayers);
        }
    }

    /// <summary>Saves the eleven. The popup stays open until the server has accepted it.</summary>
    async Task Save(FantasySquadView popup, int dayId)
    {
        var playerIds = popup.Squad.Select(player => player.Id);
        var answer = await Request(ApiHelper.ChooseFantasyPlayers(dayId, [.. playerIds]));
        if (answer == null)
            return;
        popup.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        LoadSquad();
    }

    async Task MakeCaptain(FantasyLeaguePlayer player)
    {
        if (await Request(ApiHelper.SelectFantasyLeagueCaptain(DayId, player.Id)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        LoadSquad();
    }
}
