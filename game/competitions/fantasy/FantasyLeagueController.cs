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
    const int Eleven = 0;
    const int Rankings = 1;
    const int Groups = 2;
    const int Cup = 3;
    const string AnsweredKey = "show_popup_for_fantasy_league_for_match_day_id_";
    const string ForReputation = "For reputation";

    FantasyLeagueData days = new();
    FantasyLeagueMatchDayData day = new();
    FantasyLeagueSquadPlayersData squad = new();
    List<WorldCupGroup> groups = [];
    WorldCupMatchesData cup = new();
    int chosenDay = -1;
    int rankedDay;
    int clubIndex;
    Routine? squadRoutine,
        count;

    /// <summary>
    /// The preference key of a postponed welcome question, or empty. The question is postponed if the manager wants to
    /// play for Glintcoins, but doesn't have enough of them.
    /// </summary>
    string postponed = "";

    int DayId => days.MatchDayIds[chosenDay];

    /// <summary>The index of the last match day that has begun.</summary>
    int LatestDay => Math.Max(0, days.DaysBegun - 1);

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
        var eleven = View.Eleven;
        eleven.MatchDay.Changed += ChooseDay;
        eleven.NextButton.Pressed = () => ChooseDay(days.MatchDayIds.Count - 1);
        eleven.ChooseButton.Pressed = () => Run(() => EditSquad());
        eleven.FreePlacePressed = bats => Run(() => EditSquad(bats));
        eleven.PlayForCoins.Pressed = () => Run(Join);
        eleven.CaptainChosen = player => Run(() => Appoint(player));
        eleven.CaptainButton.Changed += on =>
        {
            if (!on || squad.Players.Count > 0)
                return;
            eleven.CaptainButton.IsOn = false;
            Game.Dialogs.ShowToast(Refusals.NoFantasySquad);
        };
        eleven.CountdownCompleted = View.CountdownCompleted = Refresh;
        View.Rankings.TeamPressed = team => Game.Go(new ToTeam(team, "fantasy_league"));
        View.Rankings.MatchDay.Changed += number =>
        {
            rankedDay = number;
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
            View.Tabs.SelectedIndex = Cup;
        base.OnStart();
    }

    protected override void Refresh()
    {
        Load(View, ApiHelper.GetFantasyMatchDays(), Show);
        Load(View.Tabs[Cup], ApiHelper.GetWorldCupMatchesList(), data =>
        {
            View.Show(cup = data, OwnTeamId);
            SubscribeToMatches();
        });
    }

    /// <summary>
    /// Shows the match days. Scheduling another day doesn't change the selected one. Rankings that show the latest day
    /// move on to the next day once it has begun.
    /// </summary>
    void Show(FantasyLeagueData data)
    {
        int before = chosenDay < 0 ? Args.Day : DayId;
        bool followsLatest = rankedDay == LatestDay;
        days = data;
        chosenDay = data.MatchDayIds.IndexOf(before);
        if (days.MatchDayIds.Count == 0)
        {
            string words =
                "The season's best clubs compete for the world cup, and you pick an eleven from all of them. "
                + $"The next draw is in {Quantity.OfWait(days.TimeToNextCup)}.";
            foreach (int tab in new[] { Eleven, Rankings, Groups })
                View.Tabs[tab].ShowMessage(words, icon: Icon.Earth);
            return;
        }
        if (chosenDay < 0 || followsLatest)
            rankedDay = LatestDay;
        if (chosenDay < 0)
            chosenDay = days.MatchDayIds.Count - 1;
        LoadDay();
        LoadRankings();
        Load(View.Tabs[Groups], ApiHelper.GetWorldCupGroupsData(), cup =>
        {
            groups = cup.Groups;
            int seen = View.GroupChoice.SelectedIndex;
            int own = groups.FindIndex(group => group.Teams.Exists(team => team.Id == OwnTeamId));
            View.Show(groups, Math.Max(0, seen < 0 ? own : seen), OwnTeamId);
            SubscribeToMatches();
        });
        Run(Welcome);
    }

    void ChooseDay(int number)
    {
        chosenDay = number;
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
        squadRoutine?.Stop();
        Load(
            View.Tabs[Eleven],
            ApiHelper.GetFantasyMatches(DayId),
            matches =>
            {
                day = matches;
                View.Eleven.Show(days, chosenDay);
                View.Eleven.Show(day, OwnTeamId);
                View.Eleven.Show(squad);
                SubscribeToMatches();
            },
            complete: async _ => squad = await Request(ApiHelper.GetFantasySquad(DayId), quiet: true) ?? squad
        );
    }

    /// <summary>Keeps the scores of the matches on the open tab up to date.</summary>
    void SubscribeToMatches()
    {
        if (View.Tabs.SelectedIndex == Groups)
        {
            if (groups.ElementAtOrDefault(View.GroupChoice.SelectedIndex) is { } group)
                SubscribeToScores(group.Matches, _ => View.ShowMatches(group, OwnTeamId), Refresh);
        }
        else if (View.Tabs.SelectedIndex != Cup)
            SubscribeToScores(
                day.Matches,
                _ =>
                {
                    View.Eleven.Show(day, OwnTeamId);
                    if (count is not { IsRunning: true })
                        count = Run(CountPoints);
                },
                Refresh
            );
        else
            SubscribeToScores(
                cup.Matches,
                match =>
                {
                    foreach (var tie in cup.Knockouts.Ties.Where(tie => tie.MatchId == match.Id))
                    {
                        tie.HomeTeamScore = match.HomeTeamScore;
                        tie.AwayTeamScore = match.AwayTeamScore;
                    }
                    View.Show(cup, OwnTeamId);
                },
                Refresh
            );
    }

    /// <summary>
    /// Updates the fantasy points after an event in a match. Waits a few seconds first, so that several events need
    /// only one request.
    /// </summary>
    async Task CountPoints()
    {
        const double Delay = 5;
        await RealSeconds(Delay);
        int seen = DayId;
        if (await Request(ApiHelper.GetFantasySquad(seen), quiet: true) is { } newSquad && seen == DayId)
            View.Eleven.Show(squad = newSquad);
        LoadRankings();
    }

    /// <summary>
    /// Refreshes the eleven after the manager has changed it. The request is cancelled if they choose another day.
    /// </summary>
    void LoadSquad()
    {
        squadRoutine?.Stop();
        squadRoutine = Run(async () =>
        {
            if (await Request(ApiHelper.GetFantasySquad(DayId)) is { } answer)
                View.Eleven.Show(squad = answer);
        });
    }

    void LoadRankings()
    {
        View.Rankings.MatchDay.Options = [.. days.MatchDayNames];
        View.Rankings.MatchDay.SelectedIndex = rankedDay;
        Load(View.Tabs[Rankings], ApiHelper.GetFantasyLeagueLeaderboardData(days.MatchDayIds[rankedDay]), boards =>
            View.Rankings.Show(boards, OwnTeamId)
        );
    }

    /// <summary>
    /// Explains the league to managers who are new to this cup, and asks whether they want to play for reputation or
    /// for Glintcoins.
    /// </summary>
    async Task Welcome()
    {
        if (!days.ShowWelcome || View.Tabs.SelectedIndex != Eleven)
            return;
        string answered = AnsweredKey + days.MatchDayIds[^1];
        string forCoins = $"For {days.EntryFee} Glintcoins";
        if (Game.Preferences.GetInt(answered) != 0 || answered == postponed && Game.Manager.Glintcoins < days.EntryFee)
            return;
        Game.Preferences.SetInt(answered, 1);
        // the question is about the latest match day, so show that one
        if (chosenDay < days.MatchDayIds.Count - 1)
            ChooseDay(days.MatchDayIds.Count - 1);
        string words =
            $"Choose the best eleven from all the clubs. {days.Rules}\n\nPlaying for reputation is free. "
            + $"Put in {days.EntryFee} Glintcoins, and you can win even more of them. Which will it be?";
        while (await Game.Dialogs.Ask("The world cup is on!", words, forCoins, ForReputation) == forCoins)
        {
            if (await Join() is not { } joined)
                continue;
            if (!joined)
                Game.Preferences.SetInt(postponed = answered, 0);
            return;
        }
    }

    /// <returns>True if the manager has joined, false if they couldn't, or null if they declined.</returns>
    async Task<bool?> Join()
    {
        const string Failed = "FANTASY_LEAGUE_GROUP_FAILED";
        const string Referral = "FantasyLeague";
        if (!Game.CheckGlintcoins(days.EntryFee, Failed, Referral))
            return false;
        if (!await Game.Dialogs.Confirm("Play for Glintcoins", days.EntryFeeText))
            return null;
        var joined = await Request(ApiHelper.JoinFantasyGroup(DayId), refused: answer =>
            Game.ShowEntryRefusal(answer, Failed, Referral)
        );
        if (joined == null)
            return false;
        Game.Dialogs.ShowToast(joined);
        // make the rankings show the match day whose group the manager has just joined
        rankedDay = chosenDay;
        Refresh();
        return true;
    }

    /// <param name="startsWithBatsmen">True to start with the batsmen, false to start with the bowlers, or null to
    /// start with whichever are missing.</param>
    async Task EditSquad(bool? startsWithBatsmen = null)
    {
        var sides = day.Teams;
        // wait until the saved eleven has been loaded, or it would be overwritten
        if (sides.Count == 0 || !squad.CanChangeTeam)
            return;
        if (clubIndex >= sides.Count)
            clubIndex = 0;
        // remember the match day, as the page may switch to the next one while the manager chooses
        int matchDay = DayId;
        var eleven = squad.Players.Count > 0 ? squad.Players : squad.ProposedPlayers;
        var popup = new FantasySquadView(eleven, sides, clubIndex)
        {
            StartsWithBatsmen = startsWithBatsmen,
            PlayerRefused = why => Game.Dialogs.ShowToast(why),
        };
        Routine? loading = null;
        popup.ClubChosen = number =>
        {
            clubIndex = number;
            loading?.Stop();
            loading = Run(async () =>
            {
                if (await Request(ApiHelper.GetFantasyLeagueTeamPlayers(sides[number].Id, matchDay)) is { } players)
                    popup.Show(players);
            });
        };
        popup.SaveButton.Pressed = () => Run(() => Save(popup, matchDay));
        Game.Dialogs.ConfirmDiscarding(popup, "You haven't saved them yet.", () =>
            string.Join(' ', popup.Squad.Select(player => player.Id).Order())
        );
        Show(popup);
        popup.ClubChosen(clubIndex);
        await popup.UntilClosed();
    }

    /// <summary>Saves the eleven. The popup stays open until the server has accepted it.</summary>
    async Task Save(FantasySquadView popup, int matchDay)
    {
        if (
            await Request(ApiHelper.ChooseFantasyPlayers(matchDay, [.. popup.Squad.Select(player => player.Id)]))
            is not { } saved
        )
            return;
        popup.ClosePopup();
        Game.Dialogs.ShowToast(saved);
        LoadSquad();
    }

    async Task Appoint(FantasyLeaguePlayer player)
    {
        if (await Request(ApiHelper.SelectFantasyLeagueCaptain(DayId, player.Id)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        LoadSquad();
    }
}
