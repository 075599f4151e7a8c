namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the world tour: a series of five-over matches against ten teams in each country. A win earns one to three
/// stars.
/// </summary>
public sealed class WorldTourTests : ManagerTests
{
    const int TeamsPerCountry = 10;

    Club Club => OwnClub;

    List<WorldTourRouteTeam> GetTeams() => GetCountry().Teams;

    WorldTourRouteData GetCountry() => Game.Send(ApiHelper.GetWorldTourCountry(1));

    /// <summary>The total amount of club money that a team has paid to a manager who has won these stars.</summary>
    static int MoneyFor(int stars) =>
        stars switch
        {
            0 => 0,
            1 => 8_000,
            2 => 12_000,
            _ => 20_000,
        };

    /// <summary>Scales the skills of the manager's players, so that few matches are needed for a win.</summary>
    void Train(float stars) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).ScaleSkills(stars / 2);
        });

    /// <summary>Plays against a team until it is beaten, and collects the rewards.</summary>
    MatchSummaryData WinAgainst(int teamId)
    {
        for (int i = 0; i < 30; i++)
        {
            int id = Game.Send(ApiHelper.CreateWorldTourMatch(teamId)).MatchId;
            var summary = Player.ReportResult(id, Player.PlayMatch(id));
            Assert.True(summary is { Status: "SUCCESS", IsWorldTourMatch: true }, summary.Message);
            if (!summary.IsMatchWinner)
                continue;
            Game.Send(ApiHelper.CollectFiveOverRewards(id, 1));
            return summary;
        }
        throw new InvalidOperationException("Thirty matches, and none won");
    }

    [Fact]
    public void Only_the_first_team_of_the_first_country_is_open_at_the_start()
    {
        var response = Game.Send(ApiHelper.GetWorldTourCountry(2));
        Assert.Equal("Progress through the world tour to unlock this country!", response.Message);

        int secondTeamId = GetTeams()[1].Id;
        var match = Game.Send(ApiHelper.CreateWorldTourMatch(secondTeamId));
        Assert.Equal("Defeat the previous opponent to unlock this team!", match.Message);
    }

    [Fact]
    public void Beating_all_teams_of_a_country_unlocks_the_next_country()
    {
        Train(stars: 5);
        var country = GetCountry();
        for (int i = 0; i < TeamsPerCountry; i++)
        {
            // all teams after this one are locked
            Assert.Equal(
                Enumerable.Range(0, TeamsPerCountry).Select(other => other > i),
                GetTeams().Select(team => team.IsTeamLocked)
            );

            var win = WinAgainst(country.Teams[i].Id);

            bool isLastTeam = i == TeamsPerCountry - 1;
            Assert.InRange(win.StarsWon, 1, 3);
            Assert.Equal(win.StarsWon, GetTeams()[i].Stars);
            Assert.Equal(isLastTeam, win.HasConqueredCountry);
            Assert.Equal(isLastTeam, World.CoachCards.CardsOf(Manager).Exists(card => card.Id == win.CoachCardWon.Id));
        }

        var countries = Game.Send(ApiHelper.GetWorldTour()).Countries;
        Assert.Equal([true, false], countries.Take(2).Select(one => one.IsCountryConquered));
        Assert.Equal([false, false, true], countries.Take(3).Select(one => one.IsCountryLocked));

        // payments from the league are left out, because league matches may have been played in the meantime
        var money = World
            .Bank.PaymentsOf(Club, PaymentCurrency.Money)
            .Where(payment => payment.Category != MoneyKind.League);
        Assert.Equal(GetTeams().Sum(team => MoneyFor(team.Stars)), money.Sum(payment => payment.Amount));
        var glintcoins = World
            .Bank.PaymentsOf(Club, PaymentCurrency.Glintcoins)
            .Where(payment => payment.Description.StartsWith("Won"));
        Assert.Equal(country.GlintcoinsReward, glintcoins.Sum(payment => payment.Amount));

        // wins on the world tour also count towards the checklist
        var steps = Game.Send(ApiHelper.GetFirstSteps()).ChecklistData;
        Assert.True(steps.Find(step => step.Title == "Win 5 five-over matches")!.IsCompleted);
    }

    [Fact]
    public void Tour_team_beaten_again_pays_only_for_additional_stars()
    {
        Train(stars: 5);
        int teamId = GetTeams()[0].Id;
        int stars = 0;
        int money = 0;
        for (int i = 0; i < 12; i++)
        {
            var announcedRewards = GetTeams()[0].Rewards;

            var win = WinAgainst(teamId);

            string expectedReward = win.StarsWon > stars ? announcedRewards[win.StarsWon - 1] : "0";
            Assert.Equal(expectedReward, Format.Money(win.MoneyWon));
            stars = Math.Max(stars, win.StarsWon);
            money += win.MoneyWon;
            Assert.Equal(stars, GetTeams()[0].Stars);
            Assert.Equal(MoneyFor(stars), money);
        }
    }

    [Fact]
    public void World_tour_does_not_affect_the_ladder()
    {
        Train(stars: 5);
        var before = Player.GetLadder();

        WinAgainst(GetTeams()[0].Id);

        var after = Player.GetLadder();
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

    [Fact]
    public void Manager_starts_with_elixir_until_the_first_world_tour_win()
    {
        int teamId = GetTeams()[0].Id;
        Assert.Equal(2, CountElixirAtStart());

        Train(stars: 5);
        WinAgainst(teamId);
        Assert.Equal(0, CountElixirAtStart());

        int CountElixirAtStart()
        {
            var match = BeginMatch(teamId);
            match.StartFirstInnings(isHomeTeamBattingFirst: true);
            match.StartSecondInnings();
            Assert.Equal(0, match.SecondInnings.ElixirCharges);
            return match.FirstInnings.ElixirCharges;
        }
    }

    /// <summary>
    /// In some matches, the manager takes over at half time: either to defend a target, or to chase one.
    /// </summary>
    [Fact]
    public void Some_tour_matches_start_at_half_time_with_a_scripted_first_chase()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Tour.Stars = [1, 1, 1, 1]);
        Assert.StartsWith("Win, and lose", GetTeams()[4].TwoStarsGoal);

        Assert.Null(BeginAtHalfTime(0));
        Assert.False(BeginAtHalfTime(2)!.IsManagerBattingSecond);
        Assert.False(BeginAtHalfTime(3)!.IsManagerBattingSecond);
        Assert.True(BeginAtHalfTime(4)!.IsManagerBattingSecond);
        Assert.True(GetTeams()[5].IsTeamLocked);

        // the first time, the match against this team is scripted
        var scriptedMatch = BeginAtHalfTime(1)!;
        Assert.True(scriptedMatch.IsManagerBattingSecond);
        Assert.True(scriptedMatch.IsScripted);
        var nextMatch = BeginAtHalfTime(1)!;
        Assert.True(nextMatch.IsManagerBattingSecond);
        Assert.False(nextMatch.IsScripted);

        // returns null if the manager plays the whole match
        TourFirstInnings? BeginAtHalfTime(int teamIndex)
        {
            var team = GetTeams()[teamIndex];
            var firstInnings = BeginMatch(team.Id).TourFirstInnings;
            Assert.Equal(firstInnings != null, team.TargetMessage != "");
            return firstInnings;
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Tour_team_is_as_strong_in_the_match_as_on_its_page(bool isAimed)
    {
        var team = Game.Send(ApiHelper.GetWorldTourCountry(1, isAimed)).Teams[0];

        int matchId = Game.Send(ApiHelper.CreateWorldTourMatch(team.Id)).MatchId;
        var match = Game.Send(ApiHelper.GetFiveOverMatch(matchId, isAimed)).Match;

        Assert.Equal(team.BattingStars, Rounding.ToWholeStars(match.AwayTeamBattingStrength));
        Assert.Equal(team.BowlingStars, Rounding.ToWholeStars(match.AwayTeamBowlingStrength));
    }

    [Theory, InlineData(1, 1, 1), InlineData(8, 2, 20)]
    public void Tour_team_gets_stronger_only_against_a_far_stronger_club(
        float skillFactorOfClub,
        float minRatio,
        float maxRatio
    )
    {
        var team = TourTeam.In(country: 0, rank: 1);
        Train(skillFactorOfClub * 2);

        float usualStars = CountStars(team.CreatePlayers(World.Now, FiveOverSides.Size));
        float starsAgainstClub = CountStars(World.WorldTour.SideOf(team, Club, FiveOverSides.Size));

        Assert.InRange(starsAgainstClub / usualStars, minRatio, maxRatio);
        Assert.InRange(starsAgainstClub, 0, CountStars(World.FiveOverSides.SideOf(Club)));

        static float CountStars(List<Cricketer> side) => FiveOverSides.StarsOf(side).Total;
    }

    [Fact]
    public void World_tour_teams_get_stronger_from_country_to_country()
    {
        var stars = Enumerable
            .Range(0, TourTeam.Count)
            .Select(number =>
                new TourTeam(number)
                    .CreatePlayers(World.Now, FiveOverSides.Size)
                    .Sum(player => Ratings.Batting(player) + Ratings.Bowling(player))
            )
            .ToList();
        var averagesOfCountries = stars.Chunk(TourTeam.TeamsPerCountry).Select(teams => teams.Average()).ToList();
        Assert.Equal(averagesOfCountries.Order(), averagesOfCountries);

        // a new club can beat the first team, and only the best clubs can beat the last
        float starsOfNewClub = World.FiveOverSides.StarsOf(Club).Total;
        Assert.InRange(stars[0], .5 * starsOfNewClub, starsOfNewClub);
        float starsOfBestClub = World.Clubs.Max(club => World.FiveOverSides.StarsOf(club).Total);
        Assert.InRange(stars[^1], .9 * starsOfBestClub, 200);
    }

    [Fact]
    public void No_tour_team_looks_like_the_managers_club()
    {
        Assert.All(Enumerable.Range(0, TourTeam.Count), number =>
        {
            var team = new TourTeam(number).ClubFor(Club);
            Assert.False(team.Logo == Club.Logo && team.ShirtType == Club.ShirtType);
        });
    }
}
