/*
 * Answers the game's requests about reputation by binding API operations to handlers in the
 * constructor. The full page and the request for further log lines both read the log through
 * ReadLog, so they page in the same way. The ranking is computed from World's managers on request
 * and nothing is cached here, so answers follow the current state. Points are awarded elsewhere;
 * of these operations, only collecting a visit reward can change a manager's reputation.
 */
namespace Vantrel.Server;

/// <summary>The operations of the reputation page: the manager's level, the log of points, and a ranking.</summary>
sealed class ReputationEndpoints : Endpoints
{
    const int LinesPerPage = 20;
    const int ManagersShown = 20;

    public ReputationEndpoints(World world)
        : base(world)
    {
        // the request for the whole page has the same path, but no parameters, so this operation answers both
        Map(ApiHelper.GetMoreReputationLogs)
            .To((manager, offset, skipsOthers) => skipsOthers == 1 ? ShowMoreLog(manager, offset) : ShowPage(manager));
        Map(ApiHelper.GetReputationLeaderboard).To(ShowLeaderboard);
        // Repeating this request is harmless: Pay returns without a second reward once the page is
        // in the manager's visits, and refuses a page that has no address.
        Map(ApiHelper.CollectVisitReward)
            .To((manager, place) => RespondAfter(() => World.WebVisits.Pay(manager, place)));
        // Range takes a start and a count, so this covers levels 1 to MaxLevel inclusive.
        Map(ApiHelper.GetManagerLevels)
            .To(manager => new ManagerLevelsData
            {
                ManagerLevels = [.. Enumerable.Range(1, Reputations.MaxLevel).Select(LevelFeatures.Describe)],
            });
    }

    ReputationPage ShowPage(Manager manager)
    {
        int level = Reputations.LevelOf(manager);
        // At the top level this stays at the current level, so the page then names the same level
        // twice.
        int nextLevel = Math.Min(Reputations.MaxLevel, level + 1);
        var (log, hasMore) = ReadLog(manager, offset: 0);
        return new()
        {
            Log = log,
            HasMoreEntries = hasMore,
            CurrentManagerLevelName = ManagerScale.GetName(level),
            NextManagerLevelName = ManagerScale.GetName(nextLevel),
            NextManagerLevel = nextLevel,
            NextManagerLevelFeatures = new() { Features = LevelFeatures.Describe(nextLevel).Features },
            MissingPoints = Reputations.CountMissingPoints(manager),
            ProgressPercentage = Reputations.CalculateProgress(manager),
            ProfilePictureUrl = TeamCards.FaceOf(manager, World),
        };
    }

    ReputationLogData ShowMoreLog(Manager manager, int offset)
    {
        var (log, hasMore) = ReadLog(manager, offset);
        return new() { Log = log, HasMoreEntries = hasMore };
    }

    (PointsLogEntries Log, bool HasMore) ReadLog(Manager manager, int offset)
    {
        // A negative offset counts as 0, and one beyond the end gives an empty list. The whole
        // remainder is kept, not just one page, because its length decides whether more entries
        // follow. With 45 entries, offset 20 leaves 25, so 20 are shown and more follow; offset 40
        // leaves 5 and ends the log.
        var entries = World.Reputations.LogOf(manager).Skip(Math.Max(0, offset)).ToList();
        var log = new PointsLogEntries { Entries = [.. entries.Take(LinesPerPage).Select(CreateCard)] };
        return (log, entries.Count > LinesPerPage);
    }

    PointsLogEntry CreateCard(ReputationLogEntry line) =>
        new()
        {
            Id = line.Id,
            Points = line.Points,
            Description = line.Reason,
            DateText = Quantity.Ago(World.Clock.Unix - line.At),
        };

    ReputationLeaderboardData ShowLeaderboard(Manager manager)
    {
        int countryId = ClubOf(manager).CountryId;
        // The sort is stable, so managers with equal reputation keep the order in which
        // World.Managers lists them, and still get different ranks.
        var ranking = World
            .Managers.Where(other => World.Clubs[other.ClubId].CountryId == countryId)
            .OrderByDescending(other => other.Reputation)
            .ToList();
        // The rank comes from the full ranking, not from the leaders shown, so a manager at index
        // 34 is told 35 although the list stops at 20.
        return new()
        {
            Leaders =
            [
                .. ranking.Take(ManagersShown).Select(other => TeamCards.Create(World.Clubs[other.ClubId], World).User),
            ],
            UserRank = ranking.IndexOf(manager) + 1,
            CountryName = Places.FindCountry(countryId).Name,
        };
    }
}
