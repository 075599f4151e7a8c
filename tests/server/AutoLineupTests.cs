namespace Vantrel.Server.Tests;

/// <summary>Tests the line-ups that the server proposes to managers and chooses for computer managers.</summary>
public sealed class AutoLineupTests : ManagerTests
{
    const string Seamer = "Right-arm fast";
    const string Spinner = "Off break";

    // what the captain who wins the toss does first
    const int Bat = 0;
    const int Bowl = 1;

    Club Club => OwnClub;

    /// <summary>Gives a player the same skills against seam and spin, and the usual form and fitness.</summary>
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

    /// <summary>Adds a player who bats better than all others.</summary>
    Cricketer AddGreatBatsman(int bowling)
    {
        const int Batting = 9000;
        var star = World.Squads.AddYouth(World.Clubs.Edit(Club), stars: 9, days: 25 * Core.Player.DaysAYear);
        star.BattingSeam = star.BattingSpin = Batting;
        star.BowlingMain = star.BowlingVariation = bowling;
        return star;
    }

    /// <summary>
    /// A pitch with 108 for seam helps seamers by 8 percent. If it helps seam and spin alike, the club's bowlers
    /// decide.
    /// </summary>
    /// <param name="style">How all players bowl. Null if half of them bowl seam and half spin.</param>
    [Theory]
    [InlineData(108, 100, null, Bowl)]
    [InlineData(100, 108, null, Bat)]
    [InlineData(110, 110, Seamer, Bowl)]
    [InlineData(110, 110, Spinner, Bat)]
    public void Toss_decision_depends_on_the_pitch_and_the_bowlers(int seam, int spin, string? style, int decision)
    {
        var decisions = GetTossDecisions(new() { Seam = seam, Spin = spin }, style);
        Assert.Equal([decision], decisions);
    }

    /// <summary>On a pitch that helps nobody, some captains choose to bat first, and others to bowl.</summary>
    [Fact]
    public void Toss_decision_depends_on_the_captains_temper_if_nothing_else_matters()
    {
        var decisions = GetTossDecisions(new() { Seam = 100, Spin = 100 }, style: null);
        Assert.Equal([Bat, Bowl], decisions);
    }

    /// <summary>Returns the different decisions of captains with all tempers.</summary>
    /// <param name="style">How all players bowl. Null if half of them bowl seam and half spin.</param>
    IEnumerable<int> GetTossDecisions(PitchDetails pitch, string? style)
    {
        const int Tempers = 12;
        var squad = World.SquadOf(Club);
        foreach (var (i, player) in squad.Index())
            player.BowlingStyle = style ?? (i % 2 == 0 ? Seamer : Spinner);
        return Enumerable
            .Range(0, Tempers)
            .Select(temper => AutoLineup.Choose(squad, pitch, temper: temper).Toss)
            .Distinct()
            .Order();
    }

    /// <summary>Returns who bowls the first overs in the line-up that is proposed for a squad.</summary>
    static IEnumerable<int> GetNewBallBowlers(List<Player> squad) =>
        AutoLineup.Choose(squad).PlannedOvers.Take(MatchInnings.NewBallOvers).Select(over => over.PlayerId).Distinct();

    /// <summary>Makes all players spinners, except for two of the eleven's five bowlers.</summary>
    /// <returns>The IDs of the two seamers.</returns>
    static int[] LeaveTwoSeamers(List<Player> squad)
    {
        squad.ForEach(player => player.BowlingStyle = Spinner);
        var seamers = AutoLineup.ChooseBowlers(AutoLineup.Choose(squad), squad).TakeLast(2).ToList();
        seamers.ForEach(player => player.BowlingStyle = Seamer);
        return [.. seamers.Select(player => player.Id)];
    }

    /// <summary>The new ball, which helps seamers most, is bowled by two players in turn.</summary>
    [Fact]
    public void Proposed_lineup_gives_the_new_ball_to_seamers()
    {
        var squad = World.SquadOf(Club);
        int[] seamers = LeaveTwoSeamers(squad);

        var newBallBowlers = GetNewBallBowlers(squad);

        Assert.Equal(seamers.Order(), newBallBowlers.Order());
    }

    [Fact]
    public void Lineups_keep_to_the_rules_whatever_the_temper()
    {
        const int Tempers = 100;
        var clubs = World.Leagues[Club.LeagueId].Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        Assert.NotEmpty(clubs);
        foreach (var club in clubs)
        {
            var squad = World.SquadOf(club);
            for (int temper = 0; temper < Tempers; temper++)
                Assert.Null(LineupRules.FindProblem(AutoLineup.Choose(squad, temper: temper), club.PlayerIds));
        }
    }

    [Fact]
    public void Computer_managers_hardly_ever_repeat_a_bowling_order()
    {
        const int Tempers = 100;
        var squad = World.SquadOf(Club);
        var bowlingOrders = Enumerable
            .Range(0, Tempers)
            .Select(temper => AutoLineup.Choose(squad, temper: temper).PlannedOvers.Select(over => over.PlayerId))
            .Select(bowlers => string.Join(' ', bowlers));

        Assert.InRange(bowlingOrders.Distinct().Count(), 90, Tempers);
    }

    /// <summary>As in real cricket, even if only two of their five bowlers are seamers.</summary>
    [Fact]
    public void Computer_managers_seldom_let_a_spinner_bowl_the_last_over()
    {
        const int Tempers = 100;
        var squad = World.SquadOf(Club);
        int[] seamers = LeaveTwoSeamers(squad);

        var lastBowlers = Enumerable
            .Range(0, Tempers)
            .Select(temper => AutoLineup.Choose(squad, temper: temper).PlannedOvers[^1].PlayerId);

        Assert.InRange(lastBowlers.Count(bowler => !seamers.Contains(bowler)), 0, 25);
    }

    /// <summary>A proposal (temper 0) has five bowlers, because that wins the most matches.</summary>
    /// <param name="othersBowling">The bowling skill of all but the five best bowlers (9000).</param>
    [Theory]
    [InlineData(0, 9000, new[] { 4, 4, 4, 4, 4 })]
    [InlineData(2, 9000, new[] { 4, 4, 4, 3, 3, 2 })]
    [InlineData(3, 9000, new[] { 4, 4, 3, 3, 3, 2, 1 })]
    [InlineData(3, 0, new[] { 4, 4, 4, 4, 3, 1 })]
    public void Computer_managers_share_overs_with_batsmen_who_bowl_well(int temper, int othersBowling, int[] overs)
    {
        const int BestBowlers = 5;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
            SetSkills(player, batting: 1000, bowling: i < BestBowlers ? 9000 : othersBowling);
        World.Commit();

        var order = AutoLineup.Choose(World.SquadOf(Club), temper: temper);

        var oversOfBowlers = order.PlannedOvers.CountBy(over => over.PlayerId).Select(count => count.Value);
        Assert.Equal(overs, oversOfBowlers.OrderDescending());
    }

    /// <summary>A wicket-keeper can't bowl, so the best bowler shouldn't keep wicket if somebody else can do it as well.</summary>
    [Fact]
    public void Best_all_rounder_bowls_if_another_player_keeps_wicket_as_well_as_he_does()
    {
        const int MostOversOfABowler = 4;
        var allRounder = AddGreatBatsman(bowling: 9000);
        var keeper = World.PlayersOf(Club).Where(player => player != allRounder).MaxBy(Ratings.Keeping)!;
        (allRounder.Keeping, allRounder.Fielding) = (keeper.Keeping, keeper.Fielding);
        World.Commit();

        var plannedOvers = AutoLineup.Choose(World.SquadOf(Club)).PlannedOvers;

        Assert.Equal(MostOversOfABowler, plannedOvers.Count(over => over.PlayerId == allRounder.Id));
    }

    [Fact]
    public void Great_batsman_does_not_bowl_if_others_bowl_better()
    {
        const int VeryWeak = 100; // the best players have more than 10,000 points
        var star = AddGreatBatsman(bowling: VeryWeak);
        star.Keeping = 0; // otherwise he might keep wicket, and couldn't bowl anyway
        World.Commit();

        var order = AutoLineup.Choose(World.SquadOf(Club));

        Assert.Contains(star.Id, order.BattingOrder);
        Assert.DoesNotContain(order.PlannedOvers, over => over.PlayerId == star.Id);
    }

    /// <summary>Both players bat anyway, so only their skills as wicket-keepers matter for this task.</summary>
    [Fact]
    public void Best_wicket_keeper_keeps_wicket_rather_than_a_great_batsman()
    {
        var squad = World.PlayersOf(Club);
        foreach (var player in squad)
            SetSkills(player, batting: 1000, bowling: 1000);
        var greatBatsman = squad[0];
        var bestKeeper = squad[1];
        SetSkills(greatBatsman, batting: 9000, bowling: 0, keeping: 500);
        SetSkills(bestKeeper, batting: 4000, bowling: 0, keeping: 1500);
        World.Commit();

        var order = AutoLineup.Choose(World.SquadOf(Club));

        Assert.Equal(bestKeeper.Id, order.WicketKeeperId);
    }

    /// <summary>Gives the club a keeper, six great batsmen and six great bowlers. All others are weak.</summary>
    void CreateGreatSquad()
    {
        const int Batsmen = 6;
        const int Bowlers = 6;
        while (Club.PlayerIds.Count < 1 + Batsmen + Bowlers)
            World.Squads.AddYouth(World.Clubs.Edit(Club), stars: 1, days: 20 * Core.Player.DaysAYear);
        foreach (var (i, player) in World.PlayersOf(Club).Index())
        {
            if (i == 0)
                SetSkills(player, batting: 1000, bowling: 0, keeping: 9000);
            else if (i <= Batsmen)
                SetSkills(player, batting: 11_000, bowling: 0);
            else if (i <= Batsmen + Bowlers)
                SetSkills(player, batting: 1000, bowling: 10_000);
            else
                SetSkills(player, batting: 1000, bowling: 0);
        }
    }

    /// <summary>
    /// Offers an all-rounder to a club of great batsmen and bowlers. He bowls worse than its bowlers.
    /// </summary>
    Cricketer OfferAllRounderToGreatSquad(int battingSkill)
    {
        CreateGreatSquad();
        var newcomer = World.Squads.CreateFreeAgent(Role.AllRounder, stars: 9, years: 25);
        SetSkills(newcomer, battingSkill, bowling: 9000);
        World.Commit();
        return newcomer;
    }

    /// <summary>An all-rounder also bowls, so he needn't bat as well as the club's batsmen (11,000).</summary>
    [Theory]
    [InlineData(9000, true)]
    [InlineData(5000, true)]
    [InlineData(3000, false)]
    public void All_rounder_gets_into_the_eleven_if_he_bats_well_enough(int battingSkill, bool isProposed)
    {
        var newcomer = OfferAllRounderToGreatSquad(battingSkill);

        Assert.Equal(isProposed, AutoLineup.WouldPlay(World.AvailableOf(Club), World.CardOf(newcomer)));
    }

    /// <summary>A player who would only just get into the eleven (5000) isn't recommended on the market.</summary>
    [Theory]
    [InlineData(9000, true)]
    [InlineData(5000, false)]
    [InlineData(3000, false)]
    public void All_rounder_is_recommended_only_if_he_makes_the_eleven_much_better(int battingSkill, bool isRecommended)
    {
        var newcomer = OfferAllRounderToGreatSquad(battingSkill);

        Assert.Equal(isRecommended, World.MarketTips.WouldRecommend(Club, newcomer));
    }
}
