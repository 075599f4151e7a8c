namespace Vantrel.Server.Tests;

/// <summary>
/// Base class for tests of tournaments, the cups for eight clubs that play one round a day. Ann Lee is the manager who
/// plays. Tests can turn computer managers into people, who could be her friends.
/// </summary>
public abstract class TournamentManagerTests : ManagerTests
{
    /// <summary>A day in the world, in real time.</summary>
    private protected static readonly TimeSpan Day = TimeSpan.FromMinutes(15);
    private protected static readonly TimeSpan Hour = Day / 24;

    private protected Manager Ann => FindManager("Ann Lee");
    private protected Club AnnsClub => World.Clubs[Ann.ClubId];
    private protected Tournaments Kind => World.MatchKinds.Find<Tournaments>();

    /// <summary>Moves Ann's club from the qualifiers to a division in which it can enter tournaments.</summary>
    private protected void QualifyForTournaments(int division = Pyramid.Divisions) =>
        ChangeWorld(() =>
        {
            var league = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0];
            World.LeaguePlaces.Swap(AnnsClub, World.LeaguePlaces.ReplaceableClubs(league)[0]);
            World.Leagues.Edit(league).Division = division;
            PrepareForTournaments(Ann);
        });

    /// <summary>Gives a manager the level that tournaments require, and Glintcoins for the fee.</summary>
    private protected void PrepareForTournaments(Manager manager, int glintcoins = 100)
    {
        World.Managers.Edit(manager).Reputation = Reputations.PointsOf(Kind.MinLevel);
        manager.Glintcoins = glintcoins;
    }

    /// <summary>Makes Ann's club win every match (factor 20), or lose (factor .05).</summary>
    private protected void ScaleSkillsOfAnnsClub(float factor) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(AnnsClub))
                World.Cricketers.Edit(player).ScaleSkills(factor);
        });

    /// <summary>Makes the other clubs in a cup so strong that Ann's club loses its first match.</summary>
    private protected void StrengthenOpponents(Cup cup) =>
        ChangeWorld(() =>
        {
            foreach (var entry in World.CupEntries.Where(entry => entry.CupId == cup.Id && entry.ClubId != AnnsClub.Id))
            foreach (var player in World.PlayersOf(World.Clubs[entry.ClubId]))
                World.Cricketers.Edit(player).ScaleSkills(20);
        });

    /// <summary>Turns a computer manager from the league of Ann's club into a person who can enter tournaments.</summary>
    private protected Manager CreateFriend()
    {
        var friend = CreateNeighbours(count: 1)[0];
        ChangeWorld(() => PrepareForTournaments(friend));
        return friend;
    }

    /// <summary>Turns computer managers from the league of Ann's club, who play in no tournament, into people.</summary>
    private protected List<Manager> CreateNeighbours(int count)
    {
        var neighbours = World
            .Leagues[AnnsClub.LeagueId]
            .Table.Select(standing => World.Clubs[standing.ClubId])
            .Where(club => club != AnnsClub && Kind.TournamentsOf(club).Count == 0)
            .Take(count)
            .Select(club => World.ManagerOf(club.Id))
            .ToList();
        ChangeWorld(() =>
        {
            foreach (var neighbour in neighbours)
                World.Managers.Edit(neighbour).IsComputer = false;
        });
        return neighbours;
    }

    /// <summary>Returns the tournament as the list of tournaments shows it to Ann.</summary>
    private protected TournamentCard GetCard(string title) =>
        Game.Send(ApiHelper.GetTournaments()).TournamentCards.Single(card => card.TournamentTitle == title);

    /// <summary>Enters Ann's club, and returns the tournament.</summary>
    private protected Cup Join(string title)
    {
        int id = GetCard(title).TournamentId;
        return World.Cups[Game.ExpectSuccess(ApiHelper.EnterTournament(id)).TournamentId];
    }

    private protected void WaitForDraw(Cup cup)
    {
        while (cup.IsOpen)
            TestServer.Advance(Hour);
    }

    /// <summary>Lets time pass until the cup is over, even if the playoffs delay it by some days.</summary>
    private protected void PlayToEnd(Cup cup)
    {
        const int MaxDays = 8;
        for (int days = 0; days < MaxDays && !cup.IsOver; days++)
            TestServer.Advance(Day);
        Assert.True(cup.IsOver);
    }

    /// <summary>The place in which Ann's club has finished: 1, 2, 3 or 5.</summary>
    private protected int GetFinalPlace(Cup cup) => CupRounds.FinalRankOf(cup, World.CupRounds.EntryOf(cup, AnnsClub)!);
}
