namespace Vantrel.Server.Tests;

/// <summary>Base class for tests in which the manager's club can enter the Youth Cup for players under 20.</summary>
public abstract class YouthCupManagerTests : ManagerTests
{
    /// <summary>A day in the world, in real time.</summary>
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    /// <summary>A year in a player's life, in seconds on the world's clock.</summary>
    const long Year = (long)Core.Player.DaysAYear * WorldClock.Day;

    private protected Cup NextCup => World.CupRounds.NextCupOf(YouthCup.In(World));

    /// <summary>
    /// Qualifies the manager's club for the Youth Cup. Only two of its players are young enough, and a third is just
    /// too old.
    /// </summary>
    /// <returns>The IDs of the two young players.</returns>
    private protected List<int> QualifyForYouthCup()
    {
        ChangeWorld(() =>
        {
            var league = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0];
            World.LeaguePlaces.Swap(OwnClub, World.LeaguePlaces.ReplaceableClubs(league)[0]);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(YouthCup.In(World).MinLevel);
            foreach (int id in OwnClub.PlayerIds)
                SetAge(id, years: 40);
        });
        int[] playerIds = [.. OwnClub.PlayerIds.Take(3)];
        ChangeWorld(() =>
        {
            SetAge(playerIds[0], years: 20, days: -1);
            SetAge(playerIds[1], years: 16);
            SetAge(playerIds[2], years: 20);
        });
        return [playerIds[0], playerIds[1]];
    }

    /// <summary>Sets a player's age on the first day of the next cup.</summary>
    private protected void SetAge(int playerId, int years, int days = 0)
    {
        long firstDayOfCup = World.YouthSquads.AgeDeadlineOf(NextCup);
        long age = years * Year + days * WorldClock.Day;
        World.Cricketers.Edit(World.Cricketers[playerId]).BornAt = firstDayOfCup - age;
    }

    private protected void WaitForDraw(Cup cup)
    {
        while (cup.IsOpen)
            AdvanceHour();
    }

    private protected void PlayRound(Cup cup)
    {
        int round = cup.Round;
        while (cup.Round == round)
            AdvanceHour();
    }

    void AdvanceHour() => TestServer.Advance(day / 24);
}
