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
        var best = ranking.Leaders;
        int PlaceOf(RankedClub club, int i) =>
            1 + (tiesSharePlace ? best.FindIndex(other => other.Total == club.Total) : i);
        List<(RankedClub Club, int Place)> clubs = [.. best.Select((club, i) => (club, PlaceOf(club, i)))];
        if (ranking.OwnClub is { } own && best.TrueForAll(club => club.Team.Id != own.Team.Id))
            clubs.Add((own, ranking.UserRank));
        return clubs;
    }

    public static List<RankingEntry> OfClubs(
        List<(RankedClub Club, int Place)> clubs,
        RankingCriterion criterion,
        int ownTeamId
    )
    {
        float best = Best(clubs, one => RankedFigures.ValueOf(one.Club, criterion));
        return
        [
            .. clubs.Select(one => new RankingEntry(
                one.Club.Team.Name,
                $"{LeagueNameOf(one.Club.Team.League)} · {one.Club.Team.RegionName}",
                one.Club.Team.User.ClubLogoUrl,
                RankedFigures.FormatValue(one.Club, criterion)
            )
            {
                SharedRank = one.Place,
                Share = RankedFigures.ValueOf(one.Club, criterion) / best,
                Details =
                    $"{one.Club.Team.User.GetManagerLevelString()} · {RankedFigures.Describe(one.Club, criterion)}",
                SecondaryValue = (RankedFigures.SecondaryText(one.Club, criterion), Palette.Muted),
                PodiumPicture = RankingScene.Of(one.Club, criterion),
                IsOwn = one.Club.Team.Id == ownTeamId,
            }),
        ];
    }

    /// <summary>Returns the name of a league, or a note for clubs that are still waiting for their first one.</summary>
    internal static string LeagueNameOf(League? league) =>
        league is { Id: > 0 } ? league.GetDisplayName() : "No league yet";

    public static List<RankingEntry> OfPlayers(IReadOnlyList<RankedPlayer> players, int ownTeamId)
    {
        float best = Best(players, one => one.ScaledStars);
        return
        [
            .. players.Select(
                (one, i) =>
                    new RankingEntry(one.Player.Name, one.Team.Name, "", $"{one.ScaledStars / 1000f:0.#}")
                    {
                        SecondaryValue = (
                            one.LastTransferAmount == 0
                                ? ""
                                : $"Sold for {Format.Money(one.LastTransferAmount)}, {one.LastTransferDateText}",
                            Palette.Muted
                        ),
                        Details =
                            $"{one.Player.GetDisplayAgeShortForm()} · Skill index {Format.Number(one.Player.SkillIndex)} · {LeagueNameOf(one.League)}",
                        SharedRank = i + 1,
                        Share = one.ScaledStars / best,
                        Player = one.Player,
                        PodiumPicture = RankingScene.Of(one.Player, i),
                        IsOwn = one.Team.Id == ownTeamId,
                    }
            ),
        ];
    }

    public static List<RankingEntry> OfLeagues(
        IReadOnlyList<RankedLeague> leagues,
        RankingCriterion criterion,
        int ownLeagueId
    )
    {
        float best = Best(leagues, one => RankedFigures.ValueOf(one, criterion));
        return
        [
            .. leagues.Select(
                (one, i) =>
                    new RankingEntry(
                        one.League.GetDisplayName(),
                        RankedFigures.Describe(one, criterion),
                        $"Sprites/TeamNew/trophy_div_{one.League.DivisionId}_{Math.Min(3, i + 1)}",
                        RankedFigures.FormatValue(one, criterion)
                    )
                    {
                        SharedRank = i + 1,
                        Share = RankedFigures.ValueOf(one, criterion) / best,
                        Details = RankedFigures.DetailsOf(one, criterion),
                        IsOwn = one.League.Id == ownLeagueId,
                    }
            ),
        ];
    }

    public static List<RankingEntry> OfManagers(IReadOnlyList<RankedManager> managers, int ownTeamId)
    {
        float best = Best(managers, one => one.TotalPoints);
        return
        [
            .. managers.Select(one => new RankingEntry(
                one.Team.Name,
                one.Team.User.UserName,
                one.Team.User.ProfilePictureUrl,
                Format.Number(one.TotalPoints)
            )
            {
                SharedRank = one.Rank,
                Share = one.TotalPoints / best,
                Details = $"{LeagueNameOf(one.League)} · {one.Region}",
                PodiumPicture = RankingScene.Of(one.Team.User),
                IsOwn = one.Team.Id == ownTeamId,
            }),
        ];
    }

    /// <param name="column">The index of the column by which the clubs are sorted.</param>
    public static List<RankingEntry> OfSales(IReadOnlyList<TransferStats> clubs, int column, int ownTeamId) =>
        [
            .. clubs.Select(one => new RankingEntry(
                one.Team.Name,
                LeagueNameOf(one.League),
                one.Team.User.ClubLogoUrl,
                column switch
                {
                    StatisticsView.Spent => Format.Money(one.AmountSpent),
                    StatisticsView.Earned => Format.Money(one.AmountGained),
                    _ => SalesRow.FormatSigned(one.Difference),
                }
            )
            {
                SharedRank = one.Rank,
                IsOwn = one.Team.Id == ownTeamId,
            }),
        ];

    static float Best<T>(IReadOnlyCollection<T> all, Func<T, float> value) =>
        all.Count == 0 ? 1 : Math.Max(1, all.Max(value));
}
