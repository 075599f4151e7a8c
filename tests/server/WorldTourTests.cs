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

    /// <summary>
    /// A team pays 8,000 for a win with one star, 12,000 for two stars, and 20,000 for three, less what it has already
    /// paid.
    /// </summary>
    [Fact]
    public void Tour_team_beaten_again_pays_only_for_additional_stars()
    {
        Assert.Equal(12_000, WinStars(stars: 2));
        Assert.Equal(0, WinStars(stars: 1));
        Assert.Equal(8_000, WinStars(stars: 3));
    }

    /// <summary>A win earns one to three stars.</summary>
    [Fact]
    public void Tour_page_shows_the_most_stars_that_the_manager_has_won_against_a_team()
    {
        WinStars(stars: 2);
        WinStars(stars: 1);

        Assert.Equal(2, GetTeams()[0].Stars);
    }

    /// <summary>Wins a match against the first team, and returns the money for it.</summary>
    int WinStars(int stars)
    {
        var team = TourTeam.In(country: 0, rank: 1);
        // this team gives more stars if more of its batsmen are dismissed
        int dismissedBatsmen = team.Aims[stars - 1].MinWicketsTaken;
        var match = new FiveOverMatch
        {
            HomeId = OwnClub.Id,
            AwayId = team.Id,
            Innings = [new() { TeamId = OwnClub.Id }, new() { TeamId = team.Id, Wickets = dismissedBatsmen }],
        };
        ChangeWorld(() => new TourMatches(World).SetReward(match, Manager));
        return match.Money;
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

        WinAgainst(GetTeams()[0].Id);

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

    /// <summary>Begins a match against the first team, and returns how much elixir each side has.</summary>
    (int Own, int Opponents) GetElixirAtStart()
    {
        var match = BeginMatch(GetTeams()[0].Id);
        match.StartFirstInnings(isHomeTeamBattingFirst: true); // the manager's team is always the home team
        match.StartSecondInnings();
        return (match.FirstInnings.ElixirCharges, match.SecondInnings.ElixirCharges);
    }

    /// <summary>
    /// Elixir strengthens a batsman. With some at the start, new managers soon find out what it is for.
    /// </summary>
    [Fact]
    public void New_manager_starts_matches_of_the_world_tour_with_elixir()
    {
        var elixir = GetElixirAtStart();
        Assert.Equal(2, elixir.Own);
        Assert.Equal(0, elixir.Opponents);
    }

    /// <summary>Elixir strengthens a batsman.</summary>
    [Fact]
    public void Manager_starts_without_elixir_after_the_first_win_on_the_world_tour()
    {
        WinStars(stars: 1);
        Assert.Equal(0, GetElixirAtStart().Own);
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
    /// The second team of the tour has already batted when the match begins. The first time, its innings is the same for
    /// all managers. When they try again, it is simulated.
    /// </summary>
    [Fact]
    public void Second_team_of_the_tour_has_a_scripted_innings_only_at_the_first_attempt()
    {
        int secondTeamId = OpenFiveTeams()[1].Id;

        var firstAttempt = BeginMatch(secondTeamId);
        var secondAttempt = BeginMatch(secondTeamId);

        Assert.True(firstAttempt.TourFirstInnings!.IsScripted);
        Assert.False(secondAttempt.TourFirstInnings!.IsScripted);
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

    /// <summary>Counts the stars of the tour's first team when it plays against the manager's club.</summary>
    float CountStarsOfOpponent() =>
        CountStars(World.WorldTour.SideOf(TourTeam.In(country: 0, rank: 1), OwnClub, FiveOverSides.Size));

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

    [Fact]
    public void Tour_team_gets_stronger_against_a_far_stronger_club()
    {
        float usualStars = CountStarsOfOpponent();

        ScaleSkills(8); // the club's players become eight times as good

        Assert.True(CountStarsOfOpponent() > 2 * usualStars);
    }

    /// <summary>To stay a challenge, a tour team is never weaker than the club by more than three stars a player.</summary>
    [Fact]
    public void Tour_team_is_three_stars_a_player_weaker_than_a_far_stronger_club()
    {
        ScaleSkills(8); // the club's players become eight times as good

        float starsOfClub = CountStars(World.FiveOverSides.SideOf(OwnClub));
        float starsBehind = starsOfClub - CountStarsOfOpponent();

        Assert.Equal(3, starsBehind / FiveOverSides.Size, tolerance: .3f);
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
    public void Last_tour_team_is_stronger_than_the_usual_first_division_club_but_can_be_beaten_later()
    {
        float starsOfUsualClub = World
            .Pyramid.LeaguesOf(1)[0]
            .Table.Average(standing => World.FiveOverSides.StarsOf(World.Clubs[standing.ClubId]).Total);
        float starsOfLastTeam = CountStarsOfTeam(TourTeam.Count - 1);
        Assert.InRange(starsOfLastTeam, starsOfUsualClub, 200);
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
