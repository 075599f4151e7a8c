namespace Vantrel.Server;

/// <summary>
/// Lets managers cheer for a side in a world cup match until it begins, unless their own club is playing. Computer
/// managers support the club from their own country.
/// </summary>
sealed class Cheers(World world)
{
    public void Cheer(Manager manager, ClubMatch match, int clubId)
    {
        if (!match.Has(clubId) || !CanCheer(manager, match))
            throw new Refusal("You can't cheer for this side any more.");
        world.CheerTable.Add(
            new()
            {
                MatchId = match.Id,
                ManagerId = manager.Id,
                ClubId = clubId,
            }
        );
    }

    bool CanCheer(Manager manager, ClubMatch match) =>
        match is { Kind: WorldCup.Kind, Status: MatchStatus.Future }
        && !match.Has(manager.ClubId)
        && ClubOf(manager, match) == 0;

    int ClubOf(Manager manager, ClubMatch match) =>
        world.CheersIn[match.Id].Find(cheer => cheer.ManagerId == manager.Id)?.ClubId ?? 0;

    /// <summary>
    /// Adds the number of supporters of each side to a match's page, and the side that the manager supports.
    /// </summary>
    public void AddCheersTo(MatchViewPage page, Manager manager, ClubMatch match)
    {
        if (match.Kind != WorldCup.Kind)
            return;
        page.CanCheer = CanCheer(manager, match);
        page.CheeredTeamId = ClubOf(manager, match);
        page.HomeTeamCheerCount = Count(match, match.HomeId);
        page.AwayTeamCheerCount = Count(match, match.AwayId);
    }

    int Count(ClubMatch match, int clubId) =>
        world.CheersIn[match.Id].Count(cheer => cheer.ClubId == clubId) + ComputersFor(match, world.Clubs[clubId]);

    /// <summary>
    /// The number of computer managers who support a club. If both sides are from the same country, each gets half of
    /// that country's managers.
    /// </summary>
    int ComputersFor(ClubMatch match, Club club)
    {
        bool isShared = world.Clubs[match.OpponentOf(club.Id)].CountryId == club.CountryId;
        int half = club.Id == match.HomeId ? 0 : 1;
        return world
            .ClubsFrom[club.CountryId]
            .Count(other =>
                !match.Has(other.Id) && !world.IsHumanClub(other.Id) && (!isShared || other.Id % 2 == half)
            );
    }

    public void RemoveFor(ClubMatch match)
    {
        foreach (var cheer in world.CheersIn[match.Id])
            world.CheerTable.Remove(cheer);
    }
}

/// <summary>A manager's support for a club in a match.</summary>
sealed class Cheer : Entity
{
    public int MatchId,
        ManagerId,
        ClubId;
}

sealed partial class World
{
    public Cheers Cheers => field ??= Component<Cheers>();
    public Table<Cheer> CheerTable => field ??= Table<Cheer>();
    public Index<int, Cheer> CheersIn => field ??= CheerTable.IndexBy(cheer => cheer.MatchId);
    public Index<int, Club> ClubsFrom => field ??= Clubs.IndexBy(club => club.CountryId);
}
