namespace Vantrel.Server.Tests;

public sealed class TiedFinalTests : ManagerTests
{
    /// <summary>A match is tied if both sides score the same number of runs, but a final needs a winner.</summary>
    [Fact]
    public void Tied_final_goes_to_the_club_higher_in_the_table()
    {
        var league = World.Pyramid.LeaguesOf(1)[0];
        var higherClub = World.Clubs[league.Table[0].ClubId];
        var lowerClub = World.Clubs[league.Table[1].ClubId];

        var final = AddTiedPlayoffs(league, higherClub, lowerClub);

        Assert.Equal(
            $"A tie goes to the club higher in the table\n{higherClub.Name} win the cup",
            World.Playoffs.MeaningOf(final)
        );
    }

    /// <summary>Managers can still look at the matches of the last season.</summary>
    [Fact]
    public void Result_of_a_final_is_still_explained_in_the_next_season()
    {
        var league = World.Pyramid.LeaguesOf(1)[0];
        var higherClub = World.Clubs[league.Table[0].ClubId];
        var lowerClub = World.Clubs[league.Table[1].ClubId];
        var final = AddTiedPlayoffs(league, higherClub, lowerClub);

        ChangeWorld(() => World.Leagues.Edit(league).Season++);

        Assert.Equal(
            $"A tie goes to the club higher in the table\n{higherClub.Name} win the cup",
            World.Playoffs.MeaningOf(final)
        );
    }

    /// <summary>Adds the matches of a league's playoffs, all tied, and returns the final.</summary>
    ClubMatch AddTiedPlayoffs(ClubLeague league, Club home, Club away)
    {
        var matches = Enumerable
            .Range(0, Playoffs.Final + 1)
            .Select(number => new ClubMatch
            {
                LeagueId = league.Id,
                Season = league.Season,
                Round = league.Rounds + number,
                Status = MatchStatus.Ended,
                HomeId = home.Id,
                AwayId = away.Id,
                WinnerId = Match.NoTeam,
            })
            .ToList();
        ChangeWorld(() => matches.ForEach(match => World.Matches.Add(match)));
        return matches[Playoffs.Final];
    }
}
