using System.Globalization;

namespace Vantrel.Server;

/// <summary>
/// The operations of the league pages: tables, matches and playoffs, and joining or changing a league.
/// </summary>
sealed class LeagueEndpoints : Endpoints
{
    const string MakingLeague = "Your league is being set up.";
    const string WhoAreYou = "Connect an account first, so that your club stays yours.";

    static readonly string rules = $"""
        After the last round, the top {Playoffs.ClubCount} clubs in the table play for the league's cup.

        The first two meet for a place in the final. The loser gets a second chance, against the winner of the match between third and fourth.

        The club higher in the table plays at home, and goes through after a tie. The cup winners go up, and so does the top club in the table.
        """;

    public LeagueEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLeaguePage).To(Show);
        Map(ApiHelper.GetLeagueFixturesData).To(Matches);
        Map(ApiHelper.GetLeaguePlayoffs).To(ShowPlayoffs);
        Map(ApiHelper.SwitchLeague).To(Switch);
        Map(ApiHelper.AcceptLeagueSwap).To((manager, id) => Answer(World.LeagueSwapRequests.Accept(manager, id)));
        Map(ApiHelper.RejectLeagueSwap)
            .To(
                (manager, id) =>
                {
                    World.LeagueSwapRequests.Reject(manager, id);
                    return Answer("We're staying put.");
                }
            );
        Map(ApiHelper.CancelLeagueSwap)
            .To(
                (manager, id) =>
                {
                    World.LeagueSwapRequests.Cancel(manager, id);
                    return Answer("You've withdrawn your request.");
                }
            );
        Map(ApiHelper.ReclaimLeaguePosition).To(Reclaim);
        Map((int id) => ApiHelper.GetQualifierLeaguePage(id)).To(ShowNewcomers);
        Map(ApiHelper.GetQualifierLeagueFixtures).To(Matches);
        Map(ApiHelper.JoinQualifierLeague).To(Join);
        Map(ApiHelper.JoinFirstLeague).To(FindLeague);
    }

    /// <param name="idOrName">The ID or the name of a league; 0 or less for the manager's own.</param>
    LeaguePage Show(Manager manager, string idOrName)
    {
        var club = ClubOf(manager);
        var league = Find(manager, idOrName);
        if (league.IsOfNewcomers)
            throw new Refusal("Newcomers play in a league of their own.");
        var next = MatchCards.NextMatchOf(club, World, league);
        bool isOwn = league.Id == club.LeagueId;
        bool isFinalist = World.Playoffs.Finalist(league) == club.Id;
        bool isBreak = isOwn && next.Id == -1 && !isFinalist;
        var (pending, timeLeft) =
            isFinalist ? (Playoffs.FinalistMessage, World.Playoffs.SecondsToFinal(league))
            : isBreak ? ("Our matches are over. Clubs change divisions in", World.Clock.SecondsTo(World.Seasons.End))
            : ("", -1);
        string whyNoSwitch = World.LeagueSwitches.WhyNotSwitch(club, league);
        return new()
        {
            League = LeagueCards.Create(league, World),
            BookmarkId = World.Bookmarks.IdOf(manager, "League", league.Id),
            NextLeagueMatch = isOwn ? next : new() { Id = -1 },
            RoundOfNextMatch = isOwn && World.Matches.Find(next.Id) is { } planned ? planned.Round + 1 : 0,
            SecondsUntilNextMatch =
                isFinalist ? timeLeft
                : isOwn && !isBreak ? TimeTo(next)
                : TimeTo(league),
            Seasons = LeagueCards.Seasons(league.Season),
            ChatMessages = LeagueCards.LatestMessages(league, manager, World),
            Slides = isOwn ? [new() { MatchData = next }] : [],
            NoMatchText = pending,
            NoMatchTimeLeft = timeLeft,
            ShowLeagueSwitchButton =
                !isOwn
                && league.Division == Pyramid.Divisions
                && World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions,
            CanSwitchLeague = whyNoSwitch == "",
            LeagueSwitchText = whyNoSwitch != "" ? whyNoSwitch : World.LeagueSwitches.Explain(ClubOf(manager), league),
            ShowPlayoffsTab = true,
        };
    }

    ClubLeague Find(Manager manager, string idOrName)
    {
        if (!int.TryParse(idOrName, CultureInfo.InvariantCulture, out int id))
        {
            string last = Format.Roman(Pyramid.Divisions);
            return World.Leagues.FirstOrDefault(league => IsCalled(league, idOrName.Trim()))
                ?? throw new Refusal(
                    $"There is no such league. Those in Division {last} are called {last}.1 to {last}.{World.Pyramid.Of(Pyramid.Divisions).Count}."
                );
        }
        return id > 0
            ? World.Leagues.Find(id) ?? throw new Refusal("There is no such league.")
            : World.Leagues.Find(ClubOf(manager).LeagueId) ?? throw NoLeague(manager);
    }

    /// <summary>
    /// Whether the name that a manager has typed matches this league. A division's name matches all its leagues, so the
    /// caller takes the first one.
    /// </summary>
    static bool IsCalled(ClubLeague league, string name) =>
        new[]
        {
            league.Name,
            $"{league.Division}.{league.Number}",
            league.Title,
            league.DivisionName,
            Format.Roman(league.Division),
        }.Contains(name, StringComparer.OrdinalIgnoreCase);

    ClubLeague Find(Manager manager, int id) => Find(manager, $"{id}");

    /// <summary>
    /// Explains why a manager has no league. The response status tells the game whether the club has lost its place and
    /// can get a new one, or has never had one.
    /// </summary>
    Refusal NoLeague(Manager manager) =>
        ClubOf(manager).HasLostPlace
            ? new("Another club has taken your place. Come back to the league!", ResponseStatus.HasLostLeague)
            : new("Your club isn't in a league yet.");

    /// <summary>Seconds until a match starts: 0 if it is live, -1 if there is none.</summary>
    static int TimeTo(Match match) =>
        match.Id == -1 ? -1
        : match.Status == MatchStatus.Live ? 0
        : match.TimeLeft;

    /// <summary>
    /// Seconds until the league's next round starts: 0 while a round is being played, -1 after the last one.
    /// </summary>
    int TimeTo(ClubLeague league) =>
        league.IsOver ? -1
        : league.IsRoundInProgress ? 0
        : World.Clock.SecondsTo(league.StartOf(league.RoundsPlayed));

    LeagueFixturesData Matches(Manager manager, int id, int showFullSchedule) =>
        new() { MatchDays = LeagueCards.FixturesByRound(Find(manager, id), whole: showFullSchedule == 1, World) };

    LeaguePlayoffsData ShowPlayoffs(Manager manager, int id)
    {
        var league = Find(manager, id);
        var ties = World.Playoffs.Of(league);
        return new()
        {
            PlayoffQualifierOne = Tie(0, 0),
            PlayoffEliminator = Tie(1, 0),
            PlayoffQualifierTwo = Tie(2, 1),
            PlayoffFinal = Tie(3, 2),
            Rules = rules,
            WinnerPrize = LeaguePrizes.OfACup(league.Division),
        };

        KnockoutTie Tie(int number, int round)
        {
            long time = World.Clock.UnixOf(league.StartOf(league.Rounds + round));
            if (number >= ties.Count)
                return
                    round == ClubLeague.PlayoffRounds - 1
                    && World.Clubs.Find(World.Playoffs.Finalist(league)) is { } finalist
                    ? new()
                    {
                        MatchTime = time,
                        HomeTeamId = finalist.Id,
                        HomeTeamName = finalist.Name,
                        HomeTeamLogoUrl = finalist.Logo,
                    }
                    : new() { MatchTime = time };
            return MatchCards.CreateKnockout(ties[number], World);
        }
    }

    static MatchCreationResponse Answer(string words) => new() { MatchId = -1, Message = words };

    ApiResponse Switch(Manager manager, int id) =>
        new() { Message = World.LeagueSwitches.Switch(ClubOf(manager), Find(manager, id)) };

    ApiResponse Reclaim(Manager manager)
    {
        var club = ClubOf(manager);
        if (!club.HasLostPlace)
            throw new Refusal("Your club still has its place in a league.");
        World.Pyramid.AddClub(club, World.Pyramid.DivisionFor(club));
        return new() { Message = "Welcome back! We take over where another club left off." };
    }

    /// <summary>
    /// Shows a league of newcomers. Managers without a league see which clubs theirs would contain. If the league is
    /// still being created, the response tells the game to ask again.
    /// </summary>
    QualifierLeaguePage ShowNewcomers(Manager manager, int id)
    {
        var club = ClubOf(manager);
        if (id <= 0 && club is { LeagueId: 0, HasLostPlace: false })
            return World.Qualifiers.HasApplied(club)
                ? new() { Status = ResponseStatus.LeagueNotReady, Message = MakingLeague }
                : new()
                {
                    League = new()
                    {
                        Table = LeagueCards.Table(World.Qualifiers.Preview(club), World),
                        ChatBoxId = -1,
                        LeagueLevel = 1,
                    },
                    NextLeagueMatch = new() { Id = -1 },
                };
        var league = Find(manager, id);
        if (!league.IsOfNewcomers)
            return new() { Status = ResponseStatus.LeagueNotReady, Message = "This isn't a newcomers' league." };
        var next = MatchCards.NextMatchOf(club, World, league);
        bool isOwn = league.Id == club.LeagueId;
        bool isOver = isOwn && league.IsOver;
        return new()
        {
            League = new()
            {
                Id = league.Id,
                StartTime = World.Clock.UnixOf(league.StartsAt),
                EndTime = World.Clock.UnixOf(Qualifiers.EndOf(league)),
                Table = LeagueCards.Table(league, World),
                ChatBoxId = league.ChatBox,
                AllStarTeam = AllStars.Of(league, World),
                LeagueLevel = league.Level,
                PromotionMoney = LeaguePrizes.OfAPromotion(Qualifiers.DivisionAbove(league.Level)),
            },
            BookmarkId = World.Bookmarks.IdOf(manager, "QualifierLeague", league.Id),
            NextLeagueMatch = isOwn ? next : new() { Id = -1 },
            SecondsUntilNextMatch =
                !isOwn ? TimeTo(league)
                : next.Id != -1 ? TimeTo(next)
                : -5,
            SecondsUntilPromotion = World.Clock.SecondsTo(Qualifiers.EndOf(league)),
            ChatMessages = LeagueCards.LatestMessages(league, manager, World),
            NoMatchText = isOver ? "All matches are over. The best clubs go up in" : "",
            NoMatchTimeLeft = isOver ? World.Clock.SecondsTo(Qualifiers.EndOf(league)) : -1,
        };
    }

    ApiResponse Join(Manager manager)
    {
        var club = ClubOf(manager);
        if (club.HasLostPlace)
            return Reclaim(manager);
        if (!World.Options.WelcomesGuests && IsGuestWithoutLeague(manager))
            throw new Refusal(WhoAreYou, ResponseStatus.Guest);
        World.Qualifiers.Apply(club);
        return new();
    }

    bool IsGuestWithoutLeague(Manager manager) =>
        ClubOf(manager) is { LeagueId: 0, HasLostPlace: false } && World.NetworkAccounts.IsGuest(manager);

    /// <summary>
    /// Joins a league and returns its ID. The game repeats the request until the league has been created.
    /// </summary>
    /// <param name="isUsingGuestSignup">Whether the manager was asked to connect an account, and has declined.</param>
    RegistrationResponse FindLeague(Manager manager, bool isUsingGuestSignup)
    {
        if (IsGuestWithoutLeague(manager) && !(isUsingGuestSignup && World.Options.WelcomesGuests))
            return new()
            {
                Status = ResponseStatus.Guest,
                Message = WhoAreYou,
                IsAccountRequired = !World.Options.WelcomesGuests,
            };
        Join(manager);
        int id = ClubOf(manager).LeagueId;
        return id == 0
            ? new() { Status = ResponseStatus.LeagueNotReady, Message = MakingLeague }
            : new() { AssignedLeagueId = id };
    }
}
