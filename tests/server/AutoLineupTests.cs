namespace Vantrel.Server.Tests;

/// <summary>Tests the line-ups that the server proposes to managers and chooses for computer managers.</summary>
public sealed class AutoLineupTests : ManagerTests
{
    Club Club => OwnClub;

    void SetSkills(Cricketer player, int batting, int bowling, int keeping = 0)
    {
        World.Cricketers.Edit(player);
        player.Form = 3500;
        player.Fitness = Cricketer.UsualFitness;
        player.Experience = 0;
        player.Fielding = 0;
        player.Keeping = keeping;
        player.BattingSeam = player.BattingSpin = batting;
        player.BowlingMain = player.BowlingVariation = bowling;
    }

    /// <summary>
    /// If the pitch helps seam and spin alike, the club's bowlers decide. The captain's temper only matters if neither
    /// the pitch nor the bowlers make a difference.
    /// </summary>
    [Theory]
    [InlineData(108, 100, null, 1)]
    [InlineData(100, 108, null, 0)]
    [InlineData(110, 110, "Right-arm fast", 1)]
    [InlineData(110, 110, "Off break", 0)]
    [InlineData(100, 100, null, 0, 1)]
    public void Toss_decision_depends_on_the_pitch_and_the_bowlers(
        int seam,
        int spin,
        string? style,
        params int[] tosses
    )
    {
        var squad = World.SquadOf(Club);
        // unless a style is given, half of the players bowl seam and half spin
        foreach (var (i, player) in squad.Index())
            player.BowlingStyle = style ?? (i % 2 == 0 ? "Right-arm fast" : "Off break");
        var chosen = Enumerable
            .Range(0, 12)
            .Select(temper => AutoLineup.Choose(squad, new() { Seam = seam, Spin = spin }, temper: temper).Toss);
        Assert.Equal(tosses, chosen.Distinct().Order());
    }

    [Fact]
    public void Proposed_lineup_gives_the_new_ball_to_seamers()
    {
        foreach (var club in World.Leagues[Club.LeagueId].Table.ConvertAll(standing => World.Clubs[standing.ClubId]))
        {
            var squad = World.SquadOf(club);
            var order = AutoLineup.Choose(squad);
            Assert.Null(LineupRules.FindProblem(order, club.PlayerIds));
            if (AutoLineup.Bowlers(order, squad).Count(bowler => bowler.GetBowlingStyleShortForm() == "Seam") < 2)
                continue;
            Assert.All(order.PlannedOvers.Take(MatchInnings.NewBallOvers), over =>
                Assert.Equal("Seam", squad.Find(player => player.Id == over.PlayerId)!.GetBowlingStyleShortForm())
            );
        }
    }

    [Fact]
    public void Best_all_rounder_bowls_if_another_player_can_keep_wicket()
    {
        var star = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        star.BattingSeam = 9000;
        star.BattingSpin = 9000;
        star.BowlingMain = 9000;
        star.BowlingVariation = 9000;
        var keeper = World.PlayersOf(Club).Where(player => player != star).MaxBy(Ratings.Keeping)!;
        star.Keeping = keeper.Keeping;
        star.Fielding = keeper.Fielding;
        World.Commit();
        Assert.Equal(4, AutoLineup.Choose(World.SquadOf(Club)).PlannedOvers.Count(over => over.PlayerId == star.Id));
    }

    [Fact]
    public void Best_wicket_keeper_keeps_wicket_rather_than_a_great_batsman()
    {
        var squad = World.PlayersOf(Club);
        foreach (var player in squad)
            SetSkills(player, batting: 1000, bowling: 1000);
        SetSkills(squad[0], batting: 9000, bowling: 0, keeping: 500);
        SetSkills(squad[1], batting: 4000, bowling: 0, keeping: 1500);
        World.Commit();
        Assert.Equal(squad[1].Id, AutoLineup.Choose(World.SquadOf(Club)).WicketKeeperId);
    }

    [Fact]
    public void Great_batsman_does_not_bowl_if_others_bowl_better()
    {
        var star = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        star.BattingSeam = 9000;
        star.BattingSpin = 9000;
        star.BowlingMain = 100;
        star.BowlingVariation = 100;
        star.Keeping = 0;
        World.Commit();
        var order = AutoLineup.Choose(World.SquadOf(Club));
        Assert.Contains(star.Id, order.BattingOrder);
        Assert.DoesNotContain(order.PlannedOvers, over => over.PlayerId == star.Id);
    }

    /// <summary>
    /// The newcomer is an all-rounder: he bats worse than the club's batsmen, and bowls worse than its bowlers.
    /// </summary>
    [Theory]
    [InlineData(9000, true, true), InlineData(5000, true, false), InlineData(3000, false, false)]
    public void Batting_skill_decides_whether_an_all_rounder_is_proposed_and_recommended(
        int batting,
        bool plays,
        bool isWorthIt
    )
    {
        const int Batsmen = 6;
        const int Bowlers = 6;
        while (Club.PlayerIds.Count < 1 + Batsmen + Bowlers)
            new Squads(World).AddYouth(World.Clubs.Edit(Club), stars: 1, days: 20 * Vantrel.Core.Player.DaysAYear);
        foreach (var (i, player) in World.PlayersOf(Club).Index())
            SetSkills(
                player,
                batting: i is > 0 and <= Batsmen ? 11_000 : 1000,
                bowling: i is > Batsmen and <= Batsmen + Bowlers ? 10_000 : 0,
                i == 0 ? 9000 : 0
            );
        var newcomer = World.Squads.CreateFreeAgent(Role.AllRounder, stars: 9, years: 25);
        SetSkills(newcomer, batting, bowling: 9000);
        World.Commit();
        Assert.Equal(plays, AutoLineup.WouldPlay(World.AvailableOf(Club), World.CardOf(newcomer)));
        Assert.Equal(isWorthIt, World.MarketTips.WouldRecommend(Club, newcomer));
    }
}
