namespace Vantrel.Game;

/// <param name="DefaultTab"><see cref="Eleven"/> for the manager's eleven. Any other value leads to the world cup itself.</param>
/// <param name="Id">A world cup in which the manager's club has played. If set, the page opens with the world cup.</param>
/// <param name="Day">The ID of the match day to show first, or 0 for the latest.</param>
[Page(PageNames.FantasyLeague, "Fantasy league", Icon.Cards, Feature = Feature.Tournaments, Tab = Tab.Tournament)]
[InMenu(MenuPart.Compete, 5, "COMPETITION_FANTASY_LEAGUE_CLICKED")]
public sealed record ToFantasyLeague(string DefaultTab = ToFantasyLeague.Eleven, int Id = 0, int Day = 0) : Route
{
    public const string Eleven = "Fantasy";
}

/// <summary>Leads to the result of the manager's eleven on a match day.</summary>
[Page(PageNames.FantasyDay, "Fantasy league", Icon.Cards, Feature = Feature.Tournaments)]
public sealed record ToFantasyDay(int Id) : Route
{
    protected internal override Route For(GameManager game) => new ToFantasyLeague(Day: Id) { DontAddLastPageToStack = DontAddLastPageToStack };
}

/// <summary>Lets the manager choose an eleven for each match day of the world cup, and shows how many points it scores.</summary>
public sealed class FantasyLeagueController : CupController<FantasyLeagueView, ToFantasyLeague>
{
    const int Eleven = 0, Rankings = 1, Groups = 2, Cup = 3;
    const string Answered = "show_popup_for_fantasy_league_for_match_day_id_", ForReputation = "For reputation";

    FantasyLeagueData days = new();
    FantasyLeagueMatchDayData day = new();
    FantasyLeagueSquadPlayersData squad = new();
    List<WorldCupGroup> groups = [];
    WorldCupMatchesData cup = new();
    int chosen = -1, ranked, side;
    Routine? search, count;

    /// <summary>
    /// The preference that marks the welcome question as answered, if the manager has chosen to play for Glintcoins but couldn't
    /// pay. They are asked again once they can. Otherwise empty.
    /// </summary>
    string postponed = "";

    int Day => days.MatchDaysId[chosen];

    /// <summary>The index of the last match day that has begun.</summary>
    int Latest => Math.Max(0, days.DaysBegun - 1);

    /// <summary>Cancels the choice of a captain, instead of leaving the page.</summary>
    public override bool GoBack()
    {
        if (View.Eleven.CaptainButton is not { On: true, Shown: true } captain) return false;
        captain.On = false;
        return true;
    }

    protected override void Start()
    {
        var eleven = View.Eleven;
        eleven.MatchDay.Changed += ChooseDay;
        eleven.NextButton.Pressed = () => ChooseDay(days.MatchDaysId.Count - 1);
        eleven.ChooseButton.Pressed = () => Run(() => Choose());
        eleven.FreePressed = bats => Run(() => Choose(bats));
        eleven.PlayForCoins.Pressed = () => Run(Join);
        eleven.Chosen = player => Run(() => Appoint(player));
        eleven.CaptainButton.Changed += on =>
        {
            if (!on || squad.PlayersList.Count > 0) return;
            eleven.CaptainButton.On = false;
            Game.Dialogs.ShowToast(Refusals.NoFantasySquad);
        };
        eleven.TimeHasCome = View.TimeHasCome = Look;
        View.Rankings.Opened = team => Game.Go(new ToTeam(team, "fantasy_league"));
        View.Rankings.MatchDay.Changed += number =>
        {
            ranked = number;
            LookAtRankings();
        };
        View.GroupChoice.Changed += group =>
        {
            View.Show(groups, group, OwnTeam);
            FollowMatches();
        };
        View.Views.Changed += _ =>
        {
            FollowMatches();
            Run(Welcome);
        };
        if (Args.Id > 0 || Args.DefaultTab != ToFantasyLeague.Eleven) View.Views.Chosen = Cup;
        base.Start();
    }

    protected override void Look()
    {
        Load(View, ApiHelper.GetMatchDays(), Show);
        Load(View.Views[Cup], ApiHelper.GetWorldCupMatchesList(), data =>
        {
            View.Show(cup = data, OwnTeam);
            FollowMatches();
        });
    }

    /// <summary>
    /// Shows the match days. The selected one stays selected when another one is planned, while the rankings follow the latest
    /// that has begun.
    /// </summary>
    void Show(FantasyLeagueData data)
    {
        int before = chosen < 0 ? Args.Day : Day;
        bool followsLatest = ranked == Latest;
        (days, chosen) = (data, data.MatchDaysId.IndexOf(before));
        if (days.MatchDaysId.Count == 0)
        {
            string words = "The best clubs of the season play for the world, and you choose an eleven out of them all. "
                + $"The next draw is in {Quantity.OfWait(days.TimeToNextCup)}.";
            foreach (int tab in new[] { Eleven, Rankings, Groups }) View.Views[tab].ShowInstead(words, sign: Icon.Earth);
            return;
        }
        if (chosen < 0 || followsLatest) ranked = Latest;
        if (chosen < 0) chosen = days.MatchDaysId.Count - 1;
        LookAtDay();
        LookAtRankings();
        Load(View.Views[Groups], ApiHelper.GetWorldCupGroupsData(), cup =>
        {
            groups = cup.GroupsData;
            int seen = View.GroupChoice.Chosen, own = groups.FindIndex(group => group.Teams.Exists(team => team.Id == OwnTeam));
            View.Show(groups, Math.Max(0, seen < 0 ? own : seen), OwnTeam);
            FollowMatches();
        });
        Run(Welcome);
    }

    void ChooseDay(int number)
    {
        (chosen, side, day, squad) = (number, 0, new(), new());
        LookAtDay();
    }

    /// <summary>Loads the selected match day. Its matches are shown together with the manager's eleven, as the day would look missed without it.</summary>
    void LookAtDay()
    {
        search?.Stop();
        Load(View.Views[Eleven], ApiHelper.GetFantasyLeagueMatchesListDataForMatchDay(Day), matches =>
        {
            day = matches;
            View.Eleven.Show(days, chosen);
            View.Eleven.Show(day, OwnTeam);
            View.Eleven.Show(squad);
            FollowMatches();
        }, complete: async _ => squad = await Request(ApiHelper.GetCurrentUserFantasyLeagueSquadPlayers(Day), quiet: true) ?? squad);
    }

    /// <summary>Keeps the scores of the matches on the open tab up to date.</summary>
    void FollowMatches()
    {
        if (View.Views.Chosen == Groups)
        {
            if (groups.ElementAtOrDefault(View.GroupChoice.Chosen) is { } group) FollowScores(group.Matches, _ => View.ShowMatches(group, OwnTeam), Look);
        }
        else if (View.Views.Chosen != Cup) FollowScores(day.MatchesList, _ =>
        {
            View.Eleven.Show(day, OwnTeam);
            if (count is not { Running: true }) count = Run(CountPoints);
        }, Look);
        else FollowScores(cup.MatchesList, match =>
        {
            foreach (var tie in cup.Knockouts.Ties.Where(tie => tie.MatchId == match.Id))
                (tie.HomeTeamPerformance, tie.AwayTeamPerformance) = (match.HomeTeamPerformance, match.AwayTeamPerformance);
            View.Show(cup, OwnTeam);
        }, Look);
    }

    /// <summary>Updates the points after something has happened in a match. Waits a few seconds first, to count further events together with it.</summary>
    async Task CountPoints()
    {
        const double Together = 5;
        await RealSeconds(Together);
        int seen = Day;
        if (await Request(ApiHelper.GetCurrentUserFantasyLeagueSquadPlayers(seen), quiet: true) is { } now && seen == Day) View.Eleven.Show(squad = now);
        LookAtRankings();
    }

    /// <summary>Refreshes the eleven after the manager has changed it. The request is cancelled if they choose another day.</summary>
    void LookAtSquad()
    {
        search?.Stop();
        search = Run(async () =>
        {
            if (await Request(ApiHelper.GetCurrentUserFantasyLeagueSquadPlayers(Day)) is { } answer) View.Eleven.Show(squad = answer);
        });
    }

    void LookAtRankings()
    {
        (View.Rankings.MatchDay.Options, View.Rankings.MatchDay.Chosen) = ([.. days.MatchDaysName], ranked);
        Load(View.Views[Rankings], ApiHelper.GetFantasyLeagueLeaderboardData(days.MatchDaysId[ranked]), boards => View.Rankings.Show(boards, OwnTeam));
    }

    /// <summary>Explains the league to a manager who is new in this cup, and asks whether they play for reputation or for Glintcoins.</summary>
    async Task Welcome()
    {
        if (!days.ShowPopup || View.Views.Chosen != Eleven) return;
        string answered = Answered + days.MatchDaysId[^1], forCoins = $"For {days.BetCreditsAmount} Glintcoins";
        if (Game.Preferences.GetInt(answered) != 0 || answered == postponed && Game.Manager.Credits < days.BetCreditsAmount) return;
        Game.Preferences.SetInt(answered, 1);
        // the manager may be looking at an earlier day that they have missed
        if (chosen < days.MatchDaysId.Count - 1) ChooseDay(days.MatchDaysId.Count - 1);
        string words = $"Choose the best eleven out of all clubs. {days.Rules}\n\nReputation costs nothing. "
            + $"Who puts in {days.BetCreditsAmount} Glintcoins can win more of them. What do you play for?";
        while (await Game.Dialogs.Ask("The world cup is on!", words, forCoins, ForReputation) == forCoins)
        {
            if (await Join() is not { } joined) continue;
            if (!joined) Game.Preferences.SetInt(postponed = answered, 0);
            return;
        }
    }

    /// <returns>Whether the manager plays for Glintcoins now. Null if they have declined.</returns>
    async Task<bool?> Join()
    {
        const string Failed = "FANTASY_LEAGUE_GROUP_FAILED", Referral = "FantasyLeague";
        if (!Game.HasGlintcoins(days.BetCreditsAmount, Failed, Referral)) return false;
        if (!await Game.Dialogs.Confirms("Play For Glintcoins", days.BetCreditsMessage)) return null;
        var joined = await Request(ApiHelper.AddUserToGroup(Day), refused: answer => Game.RefuseEntry(answer, Failed, Referral));
        if (joined == null) return false;
        Game.Dialogs.ShowToast(joined);
        // the rankings show the manager's new group at once
        ranked = chosen;
        Look();
        return true;
    }

    /// <param name="bats">Whether the manager looks for a batsman first, or for a bowler. Null for whichever is missing.</param>
    async Task Choose(bool? bats = null)
    {
        var sides = day.ParticipatingTeamList;
        // an eleven that is already saved would be overwritten if the manager began before it is loaded
        if (sides.Count == 0 || !squad.ShowCreateFantasyTeam) return;
        if (side >= sides.Count) side = 0;
        // the page may switch to the next day while the manager chooses
        int matchDay = Day;
        var eleven = squad.PlayersList.Count > 0 ? squad.PlayersList : squad.Proposed;
        var popup = new FantasySquadView(eleven, sides, side) { Bats = bats, Refused = why => Game.Dialogs.ShowToast(why) };
        Routine? looks = null;
        popup.SideChosen = number =>
        {
            side = number;
            looks?.Stop();
            looks = Run(async () =>
            {
                if (await Request(ApiHelper.GetFantasyLeagueTeamPlayers(sides[number].Id, matchDay)) is { } players) popup.Show(players);
            });
        };
        popup.SaveButton.Pressed = () => Run(() => Save(popup, matchDay));
        Game.Dialogs.Guard(popup, "They only count when you save them.", () => string.Join(' ', popup.Squad.Select(player => player.Id).Order()));
        Show(popup);
        popup.SideChosen(side);
        await popup.Left();
    }

    /// <summary>Saves the eleven. The popup stays open until the server has accepted it.</summary>
    async Task Save(FantasySquadView popup, int matchDay)
    {
        if (await Request(ApiHelper.CreateFantasyLeagueUserTeam(matchDay, [.. popup.Squad.Select(player => player.Id)])) is not { } saved) return;
        popup.Leave();
        Game.Dialogs.ShowToast(saved);
        LookAtSquad();
    }

    async Task Appoint(FantasyLeaguePlayer player)
    {
        if (await Request(ApiHelper.SelectFantasyLeagueCaptain(Day, player.Id)) is not { } answer) return;
        Game.Dialogs.ShowToast(answer);
        LookAtSquad();
    }
}
