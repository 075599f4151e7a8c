/*
 * Builds what visitors see of a club: the team page, its rivals and its history. Each handler
 * starts with Find, which refuses an unknown ID, and then gathers the clubs, leagues, matches and
 * records of World. Show and ShowRivals count results from MatchesOf, which lets through ended
 * matches alone. Compare makes the head-to-head for Show, and Card makes the club cards for
 * ShowHistory.
 */
using System.Globalization;

namespace Vantrel.Server;

/// <summary>A club as everybody may see it.</summary>
sealed class TeamArea : Area
{
    /// <summary>Matches that make two clubs rivals, and defeats in a row, or nearly so, that make one the other's bunny.</summary>
    const int Rivalry = 2, Rivals = 5, Told = 30;

    public TeamArea(World world) : base(world)
    {
        On<int>(ApiHelper.TeamPageUrl, Show);
        On<int>(ApiHelper.TeamRivalsUrl, ShowRivals);
        On<int>(ApiHelper.TeamClubHistory, ShowHistory);
    }

    Club Find(int id) => World.Clubs.Find(id) ?? throw new Refusal("There is no such club.");

    TeamPage Show(Manager manager, int id)
    {
        var club = Find(id);
        var runner = World.Managers[club.ManagerId];
        // Null for a club without a league; the league card, the type and the position below allow
        // for that.
        var league = World.Leagues.Find(club.LeagueId);
        var team = TeamCards.Create(club, World);
        // Strength adds up the best eleven, so the division turns it into stars per player. A
        // squad with fewer players is divided by the same number and looks weaker.
        var strength = Strength.Of(club, World);
        (team.BattingStars, team.BowlingStars) = (strength.Batting / LineupRules.Eleven, strength.Bowling / LineupRules.Eleven);
        team.Networth = Networth.Of(club, World).Total;
        team.Stadium = new() { Name = Stadiums.NameOf(club), Capacity = club.Seats, PitchType = Pitches.NameOf(club.PitchId), PitchTypeId = club.PitchId, TeamId = club.Id };
        team.League = league == null ? null : new() { Id = league.Id, Name = league.Name, DivisionId = league.Division };
        team.Type = league is { IsOfNewcomers: true } ? "QUALIFIER_LEAGUE" : "";
        // TeamPosition is 0 without a league, and also if the table lacks the club, since
        // FindIndex then gives -1. An achievement at level 1 adds nothing to the total. The
        // head-to-head is left out when managers look at their own club.
        var page = new TeamPage
        {
            Team = team,
            TeamPosition = league == null ? 0 : 1 + league.Table.FindIndex(standing => standing.ClubId == club.Id),
            AchievementsTotal = runner.IsComputer ? 0 : World.Achievements.Of(runner).Sum(state => state.Level - 1),
            HeadToHead = club.Id == manager.ClubId ? null : Compare(World.Clubs[manager.ClubId], club),
            DivisionTrophiesData = TrophiesOf(club),
            ShowSocialTab = manager.MemberUntil > World.Clock.Unix,
            BookmarkId = World.Bookmarks.IdOf(manager, "Team", club.Id),
        };
        FriendsArea.Enter(page, manager, runner, World);
        return page;
    }

    IEnumerable<LeagueMatch> MatchesOf(Club club) => World.MatchesOf(club.Id).Where(match => match.Status == MatchStatus.Ended);

    /// <summary>
    /// Null if the clubs have no ended match against each other. Matches that neither won count in
    /// TotalMatches alone: with 5 matches and 2 wins each, 1 belongs to neither.
    /// </summary>
    HeadToHead? Compare(Club own, Club other)
    {
        var matches = MatchesOf(own).Where(match => match.Has(other.Id)).ToList();
        if (matches.Count == 0) return null;
        var (ours, theirs) = (matches.ConvertAll(match => match.ScoreOf(own.Id)), matches.ConvertAll(match => match.ScoreOf(other.Id)));
        return new()
        {
            Team1Name = own.Name, Team2Name = other.Name, TotalMatches = matches.Count,
            Team1Wins = matches.Count(match => match.WinnerId == own.Id), Team2Wins = matches.Count(match => match.WinnerId == other.Id),
            Team1Runs = ours.Sum(score => score.Runs), Team2Runs = theirs.Sum(score => score.Runs),
            // each takes those that the other one loses
            Team1Wickets = theirs.Sum(score => score.Wickets), Team2Wickets = ours.Sum(score => score.Wickets),
        };
    }

    /// <summary>
    /// A first place in division 3 becomes "div_3_1". Sorting by division and then place puts equal
    /// trophies next to each other.
    /// </summary>
    List<string> TrophiesOf(Club club) =>
    [
        .. from season in World.ClubRecords.Of(club).Seasons
           where season.Place is 1 or 2 or 3
           orderby season.Division, season.Place
           select $"div_{season.Division}_{season.Place}",
    ];

    /// <summary>Those whom the club has met most often, and those who always lose.</summary>
    TeamPageRivalsData ShowRivals(Manager manager, int id)
    {
        var club = Find(id);
        // Opponents met just once are dropped, and so are clubs that no longer exist, before names
        // and logos are looked up.
        var met = MatchesOf(club).GroupBy(match => match.OpponentOf(club.Id)).Where(matches => matches.Count() >= Rivalry && World.Clubs.Find(matches.Key) != null)
            .OrderByDescending(matches => matches.Count()).Select(matches => new TeamRival
            {
                RivalTeam = new() { Id = matches.Key, Value = World.Clubs[matches.Key].Name }, RivalTeamLogo = World.Clubs[matches.Key].Logo,
                UserWins = matches.Count(match => match.WinnerId == club.Id), RivalWins = matches.Count(match => match.WinnerId == matches.Key),
            }).ToList();
        // Both lists start with the opponents met most often. Bunnies are drawn from all of met,
        // not just from the top rivals, and need at least 3 wins against none. A match without a
        // winner doesn't rule them out.
        return new() { TopRivals = [.. met.Take(Rivals)], Bunnies = [.. met.Where(rival => rival is { RivalWins: 0, UserWins: > 2 }).Take(Rivals)] };
    }

    TeamTransferHistory ShowHistory(Manager manager, int id)
    {
        var club = Find(id);
        // Reverse comes before Take, so that the last entries are kept and shown first. Sales
        // without a buying club and seasons without a place are left out. A sold player who no
        // longer exists gets a plain name instead of his card.
        return new()
        {
            Transfers =
            [
                .. World.Sales.Where(sale => sale.ToClubId != 0 && (sale.ToClubId == id || sale.FromClubId == id)).Reverse().Take(Told).Select(sale => new PlayerTransfer
                {
                    Amount = sale.Amount, SkillIndex = sale.SkillIndex, EndsAt = DateTimeOffset.FromUnixTimeSeconds(sale.At).ToString("d MMM yyyy", CultureInfo.InvariantCulture),
                    FromTeam = Card(sale.FromClubId), ToTeam = Card(sale.ToClubId),
                    Player = World.Cricketers.Find(sale.PlayerId) is { } player ? World.CardOf(player) : new() { Name = "A former player" },
                }),
            ],
            ClubHistory =
            [
                .. World.ClubRecords.Of(club).Seasons.Where(season => season.Place > 0).Reverse().Take(Told).Select(season => new ClubHistory
                {
                    FirstData = $"{season.Place}{Ordinal.Ending(season.Place)} in Division {AppHelper.NumberToRoman(season.Division)}", SecondData = $"Season {season.Season}",
                }),
            ],
        };
    }

    /// <summary>
    /// Null for a club that doesn't exist, so that its old sales can still be listed.
    /// </summary>
    Team? Card(int clubId) => World.Clubs.Find(clubId) is { } club ? TeamCards.Create(club, World) : null;
}
