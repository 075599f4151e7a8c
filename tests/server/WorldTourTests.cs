namespace Vantrel.Server.Tests;

/// <summary>Tests the matches of the world tour, and how strong its teams are.</summary>
public sealed class WorldTourTests : WorldTourManagerTests
{
    /// <summary>Each country has ten teams, which have to be beaten one after the other.</summary>
    [Fact]
    public void Only_the_first_team_of_the_first_country_is_open_at_the_start()
    {
        var response = Game.Send(ApiHelper.GetWorldTourCountry(2));
        Assert.Equal("Progress through the world tour to unlock this country!", response.Message);

        int secondTeamId = GetTeams()[1].Id;
        var match = Game.Send(ApiHelper.CreateWorldTourMatch(secondTeamId));
        Assert.Equal("Defeat the previous opponent to unlock this team!", match.Message);
    }

    MatchSummaryData WinAgainstFirstTeam() => WinAgainst(GetTeams()[0].Id);

    /// <summary>
    /// A win earns one to three stars. Only the most stars that the manager has won against a team count.
    /// </summary>
    [Fact]
    public void Tour_team_beaten_again_pays_only_for_additional_stars()
    {
        StrengthenClub();
        int mostStars = 0;

        for (int wins = 0; wins < 12; wins++)
        {
            var win = WinAgainstFirstTeam();

            int starsBefore = mostStars;
            mostStars = Math.Max(starsBefore, win.StarsWon);
            Assert.Equal(MoneyFor(mostStars) - MoneyFor(starsBefore), win.MoneyWon);
            Assert.Equal(mostStars, GetTeams()[0].Stars);
        }
    }

    /// <summary>A team pays 8K for one star, 12K for two, and 20K for three, less what it has already paid.</summary>
    [Fact]
    public void Page_announces_what_a_tour_team_pays_for_more_stars()
    {
        Assert.Equal(["8K", "12K", "20K"], GetRewardsForMoreStars(starsWon: 0));
        Assert.Equal(["4K", "12K"], GetRewardsForMoreStars(starsWon: 1));
        Assert.Equal(["8K"], GetRewardsForMoreStars(starsWon: 2));
    }

    IEnumerable<string> GetRewardsForMoreStars(int starsWon)
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Tour.Stars = [starsWon]);
        return GetTeams()[0].Rewards.Skip(starsWon);
    }

    /// <summary>The ladder is another series of five-over matches. It rewards only some wins a day.</summary>
    [Fact]
    public void World_tour_does_not_affect_the_ladder()
    {
        StrengthenClub();
        var before = FiveOverGame.GetLadder();

        WinAgainstFirstTeam();

        var after = FiveOverGame.GetLadder();
        Assert.Equal(before.UserTeam.RankingPoints, after.UserTeam.RankingPoints);
        Assert.Equal(before.RewardedWinsLeft, after.RewardedWinsLeft);
        Assert.Empty(Game.Send(ApiHelper.GetLadderMatches()).PreviousMatches);
    }

    /// <summary>Starts a match against one of the teams, and leaves it again.</summary>
    Match BeginMatch(int teamId)
    {
        int id = Game.Send(ApiHelper.CreateWorldTourMatch(teamId)).MatchId;
        var match = Game.Send(ApiHelper.GetFiveOverMatch(id)).Match;
        Game.Send(ApiHelper.ForfeitFiveOverMatch(id));
        return match;
    }

    /// <summary>Begins both innings of a match against the first team. The manager's team bats first.</summary>
    Match BeginBothInnings()
    {
        var match = BeginMatch(GetTeams()[0].Id);
        match.StartFirstInnings(isHomeTeamBattingFirst: true);
        match.StartSecondInnings();
        return match;
    }

    /// <summary>Elixir strengthens a batsman. With some at the start, new managers soon find out what it is for.</summary>
    [Fact]
    public void Manager_starts_with_elixir_until_the_first_world_tour_win()
    {
        var firstMatch = BeginBothInnings();
        Assert.Equal(2, firstMatch.FirstInnings.ElixirCharges);
        Assert.Equal(0, firstMatch.SecondInnings.ElixirCharges);

        StrengthenClub();
        WinAgainstFirstTeam();

        Assert.Equal(0, BeginBothInnings().FirstInnings.ElixirCharges);
    }

    /// <summary>Unlocks the first five teams, and returns them.</summary>
    List<WorldTourRouteTeam> OpenFiveTeams()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Tour.Stars = [1, 1, 1, 1]);
        return GetTeams().FindAll(team => !team.IsTeamLocked);
    }

    /// <summary>
    /// Against the first team of the tour, the manager plays a whole match. Against the next four, only the second
    /// innings is left to play: either to chase a target, or to defend one. Each team always sets the same task.
    /// </summary>
    [Fact]
    public void Second_to_fifth_tour_match_start_at_half_time()
    {
        Assert.Equal(["whole match", "chase", "defend", "defend", "chase"], OpenFiveTeams().Select(DescribeTask));

        string DescribeTask(WorldTourRouteTeam team) =>
            BeginMatch(team.Id).TourFirstInnings switch
            {
                null => "whole match",
                { IsManagerBattingSecond: true } => "chase",
                _ => "defend",
            };
    }

    /// <summary>Only the first match is played from the start, so it has no target yet.</summary>
    [Fact]
    public void Tour_page_announces_the_target_of_matches_that_start_at_half_time()
    {
        var teams = OpenFiveTeams();

        Assert.Equal([false, true, true, true, true], teams.Select(team => team.TargetMessage != ""));
    }

    /// <summary>
    /// In the fifth match, the manager only bats. So the second star is earned by losing few batsmen, not by bowling.
    /// </summary>
    [Fact]
    public void Goal_of_a_chase_is_about_batting()
    {
        var chase = OpenFiveTeams()[4];
        Assert.StartsWith("Win, and lose", chase.TwoStarsGoal);
    }

    /// <summary>
    /// In a chase, the opponent has already batted, and the manager's side has to score more. All managers chase the
    /// same score at first. From then on, the opponent's innings is simulated.
    /// </summary>
    [Fact]
    public void Only_the_first_attempt_at_the_first_chase_is_scripted()
    {
        // a star against the first team opens the second one, which is the first that sets a target
        ChangeWorld(() => World.Managers.Edit(Manager).Tour.Stars = [1]);
        int secondTeamId = GetTeams()[1].Id;

        Assert.True(BeginMatch(secondTeamId).TourFirstInnings!.IsScripted);
        Assert.False(BeginMatch(secondTeamId).TourFirstInnings!.IsScripted);
    }

    /// <summary>
    /// In an aimed match, the manager decides every ball, and eleven players take part. Otherwise, there are only six.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Tour_team_is_as_strong_in_the_match_as_on_its_page(bool isAimed)
    {
        var team = Game.Send(ApiHelper.GetWorldTourCountry(countryId: 1, isAimed)).Teams[0];

        int matchId = Game.Send(ApiHelper.CreateWorldTourMatch(team.Id)).MatchId;
        var match = Game.Send(ApiHelper.GetFiveOverMatch(matchId, isAimed)).Match;

        Assert.Equal(team.BattingStars, Rounding.ToWholeStars(match.AwayTeamBattingStrength));
        Assert.Equal(team.BowlingStars, Rounding.ToWholeStars(match.AwayTeamBowlingStrength));
    }

    static float CountStars(List<Cricketer> side) => FiveOverSides.StarsOf(side).Total;

    /// <summary>Tour teams get stronger only against clubs that are far better than they are.</summary>
    [Fact]
    public void Tour_team_is_not_adapted_to_a_club_that_is_only_a_little_better()
    {
        var team = TourTeam.In(country: 0, rank: 1);
        float usualStars = CountStars(team.CreatePlayers(World.Now, FiveOverSides.Size));
        float starsOfClub = CountStars(World.FiveOverSides.SideOf(OwnClub));
        Assert.True(starsOfClub > usualStars);

        float starsAgainstClub = CountStars(World.WorldTour.SideOf(team, OwnClub, FiveOverSides.Size));

        Assert.Equal(usualStars, starsAgainstClub);
    }

    /// <summary>To stay a challenge, a tour team is at most three stars per player weaker than the club.</summary>
    [Fact]
    public void Tour_team_gets_stronger_against_a_far_stronger_club()
    {
        var team = TourTeam.In(country: 0, rank: 1);
        float usualStars = CountStars(team.CreatePlayers(World.Now, FiveOverSides.Size));
        ScaleSkills(8); // the club's players become eight times as good
        float starsOfClub = CountStars(World.FiveOverSides.SideOf(OwnClub));

        float starsAgainstClub = CountStars(World.WorldTour.SideOf(team, OwnClub, FiveOverSides.Size));

        Assert.True(starsAgainstClub > 2 * usualStars);
        Assert.Equal(starsOfClub - 3 * FiveOverSides.Size, starsAgainstClub, tolerance: 2f);
    }

    /// <summary>Counts the stars of a team on the tour, before it is adapted to the manager's club.</summary>
    float CountStarsOfTeam(int number) =>
        new TourTeam(number)
            .CreatePlayers(World.Now, FiveOverSides.Size)
            .Sum(player => Ratings.Batting(player) + Ratings.Bowling(player));

    [Fact]
    public void World_tour_teams_get_stronger_from_country_to_country()
    {
        var averagesOfCountries = Enumerable
            .Range(0, TourTeam.Count)
            .Select(CountStarsOfTeam)
            .Chunk(TourTeam.TeamsPerCountry)
            .Select(teams => teams.Average())
            .ToList();

        Assert.Equal(averagesOfCountries.Order(), averagesOfCountries);
    }

    [Fact]
    public void New_club_can_beat_the_first_tour_team()
    {
        float starsOfNewClub = World.FiveOverSides.StarsOf(OwnClub).Total;
        Assert.InRange(CountStarsOfTeam(0), .5 * starsOfNewClub, starsOfNewClub);
    }

    /// <summary>The last team is a goal for later seasons, in which clubs can have about 200 stars.</summary>
    [Fact]
    public void Last_tour_team_is_about_as_strong_as_the_best_club_of_a_new_world_or_stronger()
    {
        float starsOfBestClub = World.Clubs.Max(club => World.FiveOverSides.StarsOf(club).Total);
        float starsOfLastTeam = CountStarsOfTeam(TourTeam.Count - 1);
        Assert.InRange(starsOfLastTeam, .9 * starsOfBestClub, 200);
    }

    [Fact]
    public void No_tour_team_looks_like_the_managers_club()
    {
        for (int number = 0; number < TourTeam.Count; number++)
        {
            var team = new TourTeam(number).ClubFor(OwnClub);
            bool looksTheSame = team.Logo == OwnClub.Logo && team.ShirtType == OwnClub.ShirtType;
            Assert.False(looksTheSame, team.Name);
        }
    }
}
