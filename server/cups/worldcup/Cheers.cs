namespace Vantrel.Server;

/// <summary>
/// Until a match of the world cup begins, whoever doesn't play in it can cheer for one of the sides. Computer managers stand behind
/// the club from their own country.
/// </summary>
sealed class Cheers(World world)
{
    public void Cheer(Manager manager, LeagueMatch match, int clubId)
    {
        if (!match.Has(clubId) || !CanCheer(manager, match)) throw new Refusal("You can't cheer for this side any more.");
        world.AllCheers.Add(new() { MatchId = match.Id, ManagerId = manager.Id, ClubId = clubId });
    }

    bool CanCheer(Manager manager, LeagueMatch match) =>
        match is { Kind: WorldCup.Kind, Status: MatchStatus.Future } && !match.Has(manager.ClubId) && ClubOf(manager, match) == 0;

    int ClubOf(Manager manager, LeagueMatch match) => world.CheersIn[match.Id].Find(cheer => cheer.ManagerId == manager.Id)?.ClubId ?? 0;

    /// <summary>Tells the page of a match who cheers for whom.</summary>
    public void Describe(MatchViewPage page, Manager manager, LeagueMatch match)
    {
        if (match.Kind != WorldCup.Kind) return;
        (page.CanShowCheerButton, page.CheeredTeamId) = (CanCheer(manager, match), ClubOf(manager, match));
        (page.HomeTeamCheerCounter, page.AwayTeamCheerCounter) = (Count(match, match.HomeId), Count(match, match.AwayId));
    }

    int Count(LeagueMatch match, int clubId) =>
        world.CheersIn[match.Id].Count(cheer => cheer.ClubId == clubId) + ComputersFor(match, world.Clubs[clubId]);

    /// <summary>When both sides are from the same country, half of its managers are for each.</summary>
    int ComputersFor(LeagueMatch match, Club club)
    {
        bool isShared = world.Clubs[match.OpponentOf(club.Id)].CountryId == club.CountryId;
        int half = club.Id == match.HomeId ? 0 : 1;
        return world.ClubsFrom[club.CountryId]
            .Count(other => !match.Has(other.Id) && !world.IsManaged(other.Id) && (!isShared || other.Id % 2 == half));
    }

    /// <summary>There is nothing to cheer for any more.</summary>
    public void Forget(LeagueMatch match)
    {
        foreach (var cheer in world.CheersIn[match.Id]) world.AllCheers.Remove(cheer);
    }
}

/// <summary>A manager cheers for a club in a match.</summary>
sealed class Cheer : Entity
{
    public int MatchId, ManagerId, ClubId;
}

sealed partial class World
{
    public Cheers Cheers => field ??= Part<Cheers>();
    public Table<Cheer> AllCheers => field ??= Table<Cheer>();
    public Index<int, Cheer> CheersIn => field ??= AllCheers.By(cheer => cheer.MatchId);
    public Index<int, Club> ClubsFrom => field ??= Clubs.By(club => club.CountryId);
}
