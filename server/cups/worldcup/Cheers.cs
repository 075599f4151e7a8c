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

    bool CanCheer(Manager manager, ClubMatch match)
    {
        bool isFutureMatch = match is { Kind: WorldCup.Kind, Status: MatchStatus.Future };
        bool hasCheered = CheeredClubIdOf(manager, match) != 0;
        return isFutureMatch && !match.Has(manager.ClubId) && !hasCheered;
    }

    /// <summary>The ID of the club that a manager supports in a match, or 0 if they haven't chosen one.</summary>
    int CheeredClubIdOf(Manager manager, ClubMatch match) =>
        world.CheersIn[match.Id].Find(cheer => cheer.ManagerId == manager.Id)?.ClubId ?? 0;

    /// <summary>
    /// Adds the number of supporters of each side to a match's page, and the side that the manager supports.
    /// </summary>
    public void AddCheersTo(MatchViewPage page, Manager manager, ClubMatch match)
    {
        if (match.Kind != WorldCup.Kind)
            return;
        page.CanCheer = CanCheer(manager, match);
        page.CheeredTeamId = CheeredClubIdOf(manager, match);
        page.HomeTeamCheerCount = CountCheers(match, match.HomeId);
        page.AwayTeamCheerCount = CountCheers(match, match.AwayId);
    }

    int CountCheers(ClubMatch match, int clubId)
    {
        int humans = world.CheersIn[match.Id].Count(cheer => cheer.ClubId == clubId);
        return humans + CountComputers(match, world.Clubs[clubId]);
    }

    /// <summary>
    /// The number of computer managers who support a club. If both sides are from the same country, each gets half of
    /// that country's managers.
    /// </summary>
    int CountComputers(ClubMatch match, Club club)
    {
        var supporters = world
            .ClubsFrom[club.CountryId]
            .FindAll(other => !match.Has(other.Id) && !world.IsHumanClub(other.Id));
        bool areFromSameCountry = world.Clubs[match.OpponentOf(club.Id)].CountryId == club.CountryId;
        if (!areFromSameCountry)
            return supporters.Count;
        bool isHome = club.Id == match.HomeId;
        return supporters.Count(other => int.IsEvenInteger(other.Id) == isHome);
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
