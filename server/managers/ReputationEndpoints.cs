namespace Vantrel.Server;

/// <summary>The operations of the reputation page: the manager's level, the log of points, and a ranking.</summary>
sealed class ReputationEndpoints : Endpoints
{
    const int LinesPerPage = 20, ManagersShown = 20;

    public ReputationEndpoints(World world) : base(world)
    {
        // the request for the page itself has the same path, but no parameters
        Map(ApiHelper.GetMoreMrpLogs).To((manager, offset, skipsOthers) => skipsOthers == 1 ? ReadMore(manager, offset) : Page(manager));
        Map(ApiHelper.GetMrpLeaderboard).To(BestOfTheCountry);
        Map(ApiHelper.CollectVisitReward).To((manager, place) => RespondAfter(() => World.WebVisits.Pay(manager, place)));
        Map(ApiHelper.ManagerLevels)
            .To(manager => new MRPLevelsData { ManagerLevels = [.. Enumerable.Range(1, Reputations.MaxLevel).Select(LevelFeatures.Describe)] });
    }

    MRPPage Page(Manager manager)
    {
        int level = Reputations.LevelOf(manager), next = Math.Min(Reputations.MaxLevel, level + 1);
        var (lines, hasMore) = Read(manager, 0);
        return new()
        {
            Logs = lines, HasMoreLogs = hasMore,
            CurrentManagerLevelName = ManagerScale.Name(level), NextManagerLevelName = ManagerScale.Name(next),
            NextManagerLevel = next, NextManagerLevelFeatures = new() { Features = LevelFeatures.Describe(next).Features },
            RequiredPoints = Reputations.MissingPoints(manager), ProgressWidth = Reputations.Progress(manager), ProfilePictureUrl = TeamCards.FaceOf(manager),
        };
    }

    MoreMRPLogs ReadMore(Manager manager, int offset)
    {
        var (lines, hasMore) = Read(manager, offset);
        return new() { Logs = lines, HasMoreLogs = hasMore };
    }

    (PointsLogList Lines, bool HasMore) Read(Manager manager, int offset)
    {
        var all = World.Reputations.LogOf(manager).Skip(Math.Max(0, offset)).ToList();
        return (new() { Logs = [.. all.Take(LinesPerPage).Select(CreateCard)] }, all.Count > LinesPerPage);
    }

    PointsLog CreateCard(ReputationLine line) => new()
    {
        Id = line.Id, Points = line.Points, Description = line.Reason, ActivityTimeString = Quantity.Ago(World.Clock.Unix - line.At),
    };

    MRPLeaderboardData BestOfTheCountry(Manager manager)
    {
        int countryId = ClubOf(manager).CountryId;
        var ranking = World.Managers.Where(other => World.Clubs[other.ClubId].CountryId == countryId).OrderByDescending(other => other.Reputation).ToList();
        return new()
        {
            Leaderboard = [.. ranking.Take(ManagersShown).Select(other => TeamCards.Create(World.Clubs[other.ClubId], World).User)],
            UserRank = ranking.IndexOf(manager) + 1,
            RegionName = Places.Country(countryId).Name,
        };
    }
}
