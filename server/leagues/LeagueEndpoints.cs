using System.Globalization;

namespace Vantrel.Server;

/// <summary>
/// The operations of the league pages: tables, matches and playoffs, and joining or changing a league.
/// </summary>
sealed class LeagueEndpoints : Endpoints
{
    const string LeagueNotReady = "Your league is being set up.";
    const string AccountRequired = "Connect an account first, so that your club stays yours.";

    /// <summary>The <see cref="QualifierLeaguePage.SecondsUntilNextMatch"/> if the club has no matches left.</summary>
    const int NoMatchPlanned = -5;

    public LeagueEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLeaguePage).To(ShowLeague);
        Map(ApiHelper.GetLeagueFixturesData).To(ShowFixtures);
        Map(ApiHelper.GetLeaguePlayoffs).To(ShowPlayoffs);
        Map(ApiHelper.SwitchLeague).To(Switch);
        Map(ApiHelper.AcceptLeagueSwap).To(AcceptSwap);
        Map(ApiHelper.RejectLeagueSwap).To(RejectSwap);
        Map(ApiHelper.CancelLeagueSwap).To(CancelSwap);
        Map(ApiHelper.ReclaimLeaguePosition).To(Reclaim);
        Map((int id) => ApiHelper.GetQualifierLeaguePage(id)).To(ShowNewcomers);
        Map(ApiHelper.GetQualifierLeagueFixtures).To(ShowFixtures);
        Map(ApiHelper.JoinQualifierLeague).To(Join);
        Map(ApiHelper.JoinFirstLeague).To(JoinFirstLeague);
    }

    /// <param name="idOrName">The ID or the name of a league; 0 or less for the manager's own.</param>
    LeaguePage ShowLeague(Manager manager, string idOrName)
    {
        var club = ClubOf(manager);
        var league = Find(manager, idOrName);
        if (league.IsOfNewcomers)
            throw new Refusal("Newcomers play in a league of their own.");
        var page = new LeaguePage
        {
            League = LeagueCards.Create(league, World),
            BookmarkId = World.Bookmarks.IdOf(manager, "League", league.Id),
            Seasons = LeagueCards.CreateSeasons(league.Season),
            ChatMessages = LeagueCards.CreateLatestMessages(league, manager, World),
            ShowPlayoffsTab = true,
        };
        if (league.Id == club.LeagueId)
            AddNextMatch(page, league, club);
        else
        {
            page.NextLeagueMatch = new() { Id = MatchCards.NoMatch };
            page.SecondsUntilNextMatch = SecondsToNextRound(league);
        }
        AddSwitch(page, league, club);
        return page;
    }

    /// <summary>Adds the next match of a club in its own league, or says what it is waiting for.</summary>
    void AddNextMatch(LeaguePage page, ClubLeague league, Club club)
    {
        var nextMatch = MatchCards.NextMatchOf(club, World, league);
        page.NextLeagueMatch = nextMatch;
        page.Slides = [new() { MatchData = nextMatch }];
        if (nextMatch.Id != MatchCards.NoMatch)
        {
            page.RoundOfNextMatch = World.Matches[nextMatch.Id].Round + 1;
            page.SecondsUntilNextMatch = SecondsTo(nextMatch);
        }
        else if (World.Playoffs.FinalistIdOf(league) == club.Id)
        {
            page.NoMatchText = Playoffs.FinalistMessage;
            page.NoMatchTimeLeft = World.Playoffs.SecondsToFinal(league);
            page.SecondsUntilNextMatch = page.NoMatchTimeLeft;
        }
        else
        {
            page.NoMatchText = "Our matches are over. Clubs change divisions in";
            page.NoMatchTimeLeft = World.Clock.SecondsTo(World.Seasons.End);
            page.SecondsUntilNextMatch = SecondsToNextRound(league);
        }
    }

    /// <summary>Adds whether a club could move to a league, and what that would mean for it.</summary>
    void AddSwitch(LeaguePage page, ClubLeague league, Club club)
    {
        int? ownDivision = World.Leagues.Find(club.LeagueId)?.Division;
        bool areBothInLowestDivision = league.Division == Pyramid.Divisions && ownDivision == Pyramid.Divisions;
        string whyNotSwitch = World.LeagueSwitches.WhyNotSwitch(club, league);
        page.ShowLeagueSwitchButton = areBothInLowestDivision && league.Id != club.LeagueId;
        page.CanSwitchLeague = whyNotSwitch == "";
        page.LeagueSwitchText = page.CanSwitchLeague ? World.LeagueSwitches.Explain(club, league) : whyNotSwitch;
    }

    ClubLeague Find(Manager manager, string idOrName) =>
        int.TryParse(idOrName, CultureInfo.InvariantCulture, out int id)
            ? Find(manager, id)
            : FindByName(idOrName.Trim());

    /// <param name="id">0 or less for the manager's own league.</param>
    ClubLeague Find(Manager manager, int id)
    {
        if (id > 0)
            return World.Leagues.Find(id) ?? throw new Refusal("There is no such league.");
        return World.LeagueOf(manager) ?? throw CreateNoLeagueRefusal(manager);
    }

    ClubLeague FindByName(string name)
    {
        if (World.Leagues.FirstOrDefault(league => IsCalled(league, name)) is { } found)
            return found;
        string lowest = Format.Roman(Pyramid.Divisions);
        int count = World.Pyramid.LeaguesOf(Pyramid.Divisions).Count;
        throw new Refusal(
            $"There is no such league. Those in Division {lowest} are called {lowest}.1 to {lowest}.{count}."
        );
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

    /// <summary>
    /// Explains why a manager has no league. The response status tells the game whether the club has lost its place and
    /// can get a new one, or has never had one.
    /// </summary>
    Refusal CreateNoLeagueRefusal(Manager manager) =>
        ClubOf(manager).HasLostPlace
            ? new("Another club has taken your place. Come back to the league!", ResponseStatus.HasLostLeague)
            : new("Your club isn't in a league yet.");

    /// <summary>Seconds until a match starts, or 0 if it is live.</summary>
    static int SecondsTo(Match match) => match.Status == MatchStatus.Live ? 0 : match.TimeLeft;

    /// <summary>
    /// Seconds until the league's next round starts: 0 while a round is being played, -1 after the last one.
    /// </summary>
    int SecondsToNextRound(ClubLeague league)
    {
        if (league.IsOver)
            return -1;
        return league.IsRoundInProgress ? 0 : World.Clock.SecondsTo(league.StartOf(league.RoundsPlayed));
    }

    LeagueFixturesData ShowFixtures(Manager manager, int id, int showFullSchedule) =>
        new() { MatchDays = LeagueCards.FixturesByRound(Find(manager, id), whole: showFullSchedule == 1, World) };

    /// <summary>Shows the four matches for a league's cup, as far as their clubs are known.</summary>
    LeaguePlayoffsData ShowPlayoffs(Manager manager, int id)
    {
        var league = Find(manager, id);
        var matches = World.Playoffs.MatchesOf(league);
        return new()
        {
            PlayoffQualifierOne = CreateTie(Playoffs.FirstQualifier, round: 0),
            PlayoffEliminator = CreateTie(Playoffs.Eliminator, round: 0),
            PlayoffQualifierTwo = CreateTie(Playoffs.SecondQualifier, round: 1),
            PlayoffFinal = CreateTie(Playoffs.Final, round: 2),
            Rules = World.Playoffs.DescribeRules(league),
            WinnerPrize = LeaguePrizes.OfACup(league.Division),
        };

        KnockoutTie CreateTie(int index, int round)
        {
            if (index < matches.Count)
                return MatchCards.CreateKnockout(matches[index], World);
            var tie = new KnockoutTie { MatchTime = World.Clock.UnixOf(league.StartOf(league.Rounds + round)) };
            if (index == Playoffs.Final && World.Clubs.Find(World.Playoffs.FinalistIdOf(league)) is { } finalist)
            {
                tie.HomeTeamId = finalist.Id;
                tie.HomeTeamName = finalist.Name;
                tie.HomeTeamLogoUrl = finalist.Logo;
            }
            return tie;
        }
    }

    ApiResponse Switch(Manager manager, int id) =>
        new() { Message = World.LeagueSwitches.Switch(ClubOf(manager), Find(manager, id)) };

    MatchCreationResponse AcceptSwap(Manager manager, int id) =>
        CreateMessage(World.LeagueSwapRequests.Accept(manager, id));

    MatchCreationResponse RejectSwap(Manager manager, int id)
    {
        World.LeagueSwapRequests.Reject(manager, id);
        return CreateMessage("We're staying put.");
    }

    MatchCreationResponse CancelSwap(Manager manager, int id)
    {
        World.LeagueSwapRequests.Cancel(manager, id);
        return CreateMessage("You've withdrawn your request.");
    }

    static MatchCreationResponse CreateMessage(string message) =>
        new() { MatchId = MatchCards.NoMatch, Message = message };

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
        if (id <= 0 && NeedsFirstLeague(club))
            return World.Qualifiers.HasApplied(club)
                ? new() { Status = ResponseStatus.LeagueNotReady, Message = LeagueNotReady }
                : PreviewFirstLeague(club);
        var league = Find(manager, id);
        return league.IsOfNewcomers
            ? ShowNewcomerLeague(manager, league)
            : new() { Status = ResponseStatus.LeagueNotReady, Message = "This isn't a newcomers' league." };
    }

    static bool NeedsFirstLeague(Club club) => club is { LeagueId: 0, HasLostPlace: false };

    QualifierLeaguePage PreviewFirstLeague(Club club) =>
        new()
        {
            League = new()
            {
                Table = LeagueCards.CreateTable(World.Qualifiers.Preview(club), World),
                LeagueLevel = Qualifiers.EntryLevel,
            },
            NextLeagueMatch = new() { Id = MatchCards.NoMatch },
        };

    /// <summary>Shows a league in which newcomers play for a place in the pyramid.</summary>
    QualifierLeaguePage ShowNewcomerLeague(Manager manager, ClubLeague league)
    {
        var page = new QualifierLeaguePage
        {
            League = new()
            {
                Id = league.Id,
                StartTime = World.Clock.UnixOf(league.StartsAt),
                EndTime = World.Clock.UnixOf(Qualifiers.EndOf(league)),
                Table = LeagueCards.CreateTable(league, World),
                ChatBoxId = league.ChatBox,
                AllStarTeam = AllStars.ChooseTeam(league, World),
                LeagueLevel = league.Level,
                PromotionMoney = LeaguePrizes.OfAPromotion(Qualifiers.GetDivisionAbove(league.Level)),
            },
            BookmarkId = World.Bookmarks.IdOf(manager, "QualifierLeague", league.Id),
            SecondsUntilPromotion = World.Clock.SecondsTo(Qualifiers.EndOf(league)),
            ChatMessages = LeagueCards.CreateLatestMessages(league, manager, World),
        };
        var club = ClubOf(manager);
        if (league.Id == club.LeagueId)
            AddNextMatch(page, league, club);
        else
        {
            page.NextLeagueMatch = new() { Id = MatchCards.NoMatch };
            page.SecondsUntilNextMatch = SecondsToNextRound(league);
        }
        return page;
    }

    /// <summary>Adds the next match of a newcomer in its own league, or says what it is waiting for.</summary>
    void AddNextMatch(QualifierLeaguePage page, ClubLeague league, Club club)
    {
        var nextMatch = MatchCards.NextMatchOf(club, World, league);
        page.NextLeagueMatch = nextMatch;
        page.SecondsUntilNextMatch = nextMatch.Id == MatchCards.NoMatch ? NoMatchPlanned : SecondsTo(nextMatch);
        if (!league.IsOver)
            return;
        page.NoMatchText = "All matches are over. The best clubs go up in";
        page.NoMatchTimeLeft = page.SecondsUntilPromotion;
    }

    ApiResponse Join(Manager manager)
    {
        var club = ClubOf(manager);
        if (club.HasLostPlace)
            return Reclaim(manager);
        if (!World.Options.WelcomesGuests && IsGuestWithoutLeague(manager))
            throw new Refusal(AccountRequired, ResponseStatus.Guest);
        World.Qualifiers.Apply(club);
        return new();
    }

    bool IsGuestWithoutLeague(Manager manager) =>
        NeedsFirstLeague(ClubOf(manager)) && World.NetworkAccounts.IsGuest(manager);

    /// <summary>
    /// Joins a league and returns its ID. The game repeats the request until the league has been created.
    /// </summary>
    /// <param name="isUsingGuestSignup">Whether the manager was asked to connect an account, and has declined.</param>
    RegistrationResponse JoinFirstLeague(Manager manager, bool isUsingGuestSignup)
    {
        // games react to the refusal by offering to connect an account. Where guests are welcome, managers can decline,
        // and the request is repeated
        bool canJoinAsGuest = isUsingGuestSignup && World.Options.WelcomesGuests;
        if (!canJoinAsGuest && IsGuestWithoutLeague(manager))
            return new()
            {
                Status = ResponseStatus.Guest,
                Message = AccountRequired,
                IsAccountRequired = !World.Options.WelcomesGuests,
            };
        Join(manager);
        int leagueId = ClubOf(manager).LeagueId;
        return leagueId == 0
            ? new() { Status = ResponseStatus.LeagueNotReady, Message = LeagueNotReady }
            : new() { AssignedLeagueId = leagueId };
    }
}
