/*
 * Builds display entries from server data, keeping the order in which the data arrives. Clubs take
 * two steps: RankClubs pairs them with places, then OfClubs formats the pairs. The other kinds
 * need one call, with places taken from the list position or from the server's rank. Where entries
 * have a share, it is the entry's value divided by the result of GetBestValue, and the own team or
 * league is marked by comparing IDs.
 */
namespace Vantrel.Game;

/// <summary>Converts the server's data on clubs, leagues, players and managers into the entries of a ranking.</summary>
public static class RankingEntries
{
    /// <summary>
    /// Returns the clubs with their places. The manager's own club comes last if it isn't among the best.
    /// </summary>
    /// <param name="tiesSharePlace">Whether clubs with the same total share a place.</param>
    public static List<(RankedClub Club, int Place)> RankClubs(ClubRanking ranking, bool tiesSharePlace)
    {
        var leaders = ranking.Leaders;
        List<(RankedClub Club, int Place)> clubs = [];
        // Totals of 90, 80, 80 and 70 give the places 1, 2, 2 and 4 if ties share a place,
        // otherwise 1 to 4. The search finds the club itself at the latest, so the index is never
        // -1. Nothing is sorted here, so the places are right only if the leaders arrive in order.
        foreach (var (i, club) in leaders.Index())
        {
            // a shared place is that of the first club with the same total
            int index = tiesSharePlace ? leaders.FindIndex(other => other.Total == club.Total) : i;
            clubs.Add((club, index + 1));
        }
        // Without an own club, the ID is compared with null and matches no leader; the pattern in
        // the next condition then keeps the null out of the list.
        bool isLeader = leaders.Exists(club => club.Team.Id == ranking.OwnClub?.Team.Id);
        if (ranking.OwnClub is { } ownClub && !isLeader)
            clubs.Add((ownClub, ranking.UserRank));
        return clubs;
    }

    /// <summary>
    /// Accepts the pairs from RankClubs and keeps their places, so an own club added at the end can
    /// follow place 10 with, say, place 57.
    /// </summary>
    public static List<RankingEntry> OfClubs(
        List<(RankedClub Club, int Place)> clubs,
        RankingCriterion criterion,
        int ownTeamId
    )
    {
        // Uses the same GetValue as the share below, so both sides of the division have the same
        // unit. With a best stadium of 60,000 seats, one of 45,000 gets a share of 0.75. An own
        // club added at the end counts too, so no share exceeds 1.
        float bestValue = GetBestValue(clubs, ranked => RankedFigures.GetValue(ranked.Club, criterion));
        return clubs.ConvertAll(ranked => CreateEntry(ranked.Club, ranked.Place));

        RankingEntry CreateEntry(RankedClub club, int place)
        {
            var team = club.Team;
            string managerLevel = team.User.GetManagerLevelString();
            return new(
                team.Name,
                $"{GetLeagueName(team.League)} · {team.RegionName}",
                team.User.ClubLogoUrl,
                RankedFigures.FormatValue(club, criterion)
            )
            {
                SharedRank = place,
                Share = RankedFigures.GetValue(club, criterion) / bestValue,
                Details = $"{managerLevel} · {RankedFigures.Describe(club, criterion)}",
                SecondaryValue = (RankedFigures.GetSecondaryText(club, criterion), Palette.Muted),
                PodiumPicture = RankingScene.Of(club, criterion),
                IsOwn = team.Id == ownTeamId,
            };
        }
    }

    /// <summary>Returns the name of a league, or a note for clubs that are in none.</summary>
    internal static string GetLeagueName(League? league) =>
        league is { Id: > 0 } ? league.GetDisplayName() : "No league";

    /// <summary>
    /// Places follow the list position, so players with equal stars still get different places.
    /// </summary>
    public static List<RankingEntry> OfPlayers(List<RankedPlayer> players, int ownTeamId)
    {
        float mostStars = GetBestValue(players, ranked => ranked.ScaledStars);
        return [.. players.Select((ranked, i) => CreateEntry(ranked, i + 1))];

        RankingEntry CreateEntry(RankedPlayer ranked, int place)
        {
            var player = ranked.Player;
            string skillIndex = Format.Number(player.SkillIndex);
            // Stars arrive in thousandths, so 4300 is shown as 4.3. The share further down uses
            // the raw number, as the scale cancels out there.
            return new(player.Name, ranked.Team.Name, "", $"{ranked.ScaledStars / 1000f:0.#}")
            {
                SecondaryValue = (DescribeLastTransfer(ranked), Palette.Muted),
                Details =
                    $"{player.GetDisplayAgeShortForm()} · Skill index {skillIndex} · {GetLeagueName(ranked.League)}",
                SharedRank = place,
                Share = ranked.ScaledStars / mostStars,
                Player = player,
                PodiumPicture = RankingScene.Of(player, place),
                IsOwn = ranked.Team.Id == ownTeamId,
            };
        }
    }

    /// <summary>
    /// An amount of 0 is taken as no transfer and leaves the text empty.
    /// </summary>
    static string DescribeLastTransfer(RankedPlayer player) =>
        player.LastTransferAmount == 0
            ? ""
            : $"Sold for {Format.Money(player.LastTransferAmount)}, {player.LastTransferDateText}";

    public static List<RankingEntry> OfLeagues(List<RankedLeague> leagues, RankingCriterion criterion, int ownLeagueId)
    {
        // The best value is at least 1, so if all leagues have 0, their shares are 0 rather than
        // the result of dividing by zero.
        float bestValue = GetBestValue(leagues, ranked => RankedFigures.GetValue(ranked, criterion));
        return [.. leagues.Select((ranked, i) => CreateEntry(ranked, i + 1))];

        RankingEntry CreateEntry(RankedLeague ranked, int place)
        {
            var league = ranked.League;
            // The picture's last number stops at 3: in division 2, place 1 uses trophy_div_2_1,
            // while place 7 uses trophy_div_2_3, like place 3.
            return new(
                league.GetDisplayName(),
                RankedFigures.Describe(ranked, criterion),
                $"Sprites/TeamNew/trophy_div_{league.DivisionId}_{Math.Min(3, place)}",
                RankedFigures.FormatValue(ranked, criterion)
            )
            {
                SharedRank = place,
                Share = RankedFigures.GetValue(ranked, criterion) / bestValue,
                Details = RankedFigures.DescribeAverageClub(ranked, criterion),
                IsOwn = league.Id == ownLeagueId,
            };
        }
    }

    /// <summary>
    /// The place is the server's rank, not the list position, so ties and gaps in its numbering are
    /// kept.
    /// </summary>
    public static List<RankingEntry> OfManagers(List<RankedManager> managers, int ownTeamId)
    {
        // Being a float, this also makes the division for the share keep its fraction: 30 of 120
        // points give 0.25.
        float mostPoints = GetBestValue(managers, manager => manager.TotalPoints);
        return managers.ConvertAll(manager => new RankingEntry(
            manager.Team.Name,
            manager.Team.User.UserName,
            manager.Team.User.ProfilePictureUrl,
            Format.Number(manager.TotalPoints)
        )
        {
            SharedRank = manager.Rank,
            Share = manager.TotalPoints / mostPoints,
            Details = $"{GetLeagueName(manager.League)} · {manager.Region}",
            PodiumPicture = RankingScene.Of(manager.Team.User),
            IsOwn = manager.Team.Id == ownTeamId,
        });
    }

    /// <param name="column">The index of the column by which the clubs are sorted.</param>
    public static List<RankingEntry> OfSales(List<TransferStats> clubs, int column, int ownTeamId) =>
        clubs.ConvertAll(club => new RankingEntry(
            club.Team.Name,
            GetLeagueName(club.League),
            club.Team.User.ClubLogoUrl,
            FormatAmount(club, column)
        )
        {
            SharedRank = club.Rank,
            IsOwn = club.Team.Id == ownTeamId,
        });

    /// <summary>
    /// A column other than the spent and earned ones shows the signed difference, so the figure
    /// fits the sorted column only for these three.
    /// </summary>
    static string FormatAmount(TransferStats club, int column) =>
        column switch
        {
            StatisticsView.SpentColumn => Format.Money(club.AmountSpent),
            StatisticsView.EarnedColumn => Format.Money(club.AmountGained),
            _ => SalesRow.FormatSigned(club.Difference),
        };

    /// <summary>Returns the highest value, but at least 1, so that all values can be divided by it.</summary>
    static float GetBestValue<T>(List<T> entries, Func<T, float> getValue) => entries.Select(getValue).Append(1).Max();
}
