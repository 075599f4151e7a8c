namespace Vantrel.Server.Tests;

public sealed class WorldTourTests : ManagerTests
{
    [Fact]
    public void Beating_all_teams_of_a_country_unlocks_the_next_country()
    {
        Assert.Equal(
            "Progress through the world tour to unlock this country!",
            Game.Send(ApiHelper.GetWorldTourCountry(2)).Message
        );
        Assert.Equal(
            "Defeat the previous opponent to unlock this team!",
            Game.Send(ApiHelper.CreateWorldTourMatch(GetRoute().Teams[1].Id)).Message
        );
        Train(stars: 5);

        var route = GetRoute();
        for (int team = 0; team < route.Teams.Count; team++)
        {
            Assert.Equal(
                [.. Enumerable.Range(0, 10).Select(other => other > team)],
                GetRoute().Teams.Select(other => other.IsTeamLocked)
            );
            var won = WinAgainst(route.Teams[team].Id);
            Assert.InRange(won.StarsWon, 1, 3);
            Assert.Equal((won.StarsWon, team == 9), (GetRoute().Teams[team].Stars, won.HasConqueredCountry));
            Assert.Equal(team == 9, World.CoachCards.Of(Manager).Exists(card => card.Id == won.CoachCardWon.Id));
        }
        // wins on the world tour also count towards the checklist
        Assert.True(
            Game.Send(ApiHelper.GetFirstSteps())
                .ChecklistData.Find(step => step.Title == "Win 5 five-over matches")!
                .IsCompleted
        );
        // payments from the league are left out, because league matches may have been played in the meantime
        Assert.Equal(
            GetRoute()
                .Teams.Sum(team =>
                    team.Stars switch
                    {
                        1 => 8_000,
                        2 => 12_000,
                        _ => 20_000,
                    }
                ),
            World
                .Bank.PaymentsOf(Club, PaymentCurrency.Money)
                .Where(payment => payment.Category != MoneyKind.League)
                .Sum(payment => payment.Amount)
        );
        Assert.Equal(
            route.GlintcoinsReward,
            World
                .Bank.PaymentsOf(Club, PaymentCurrency.Glintcoins)
                .Where(payment => payment.Description.StartsWith("Won"))
                .Sum(payment => payment.Amount)
        );

        var countries = Game.Send(ApiHelper.GetWorldTour()).Countries;
        Assert.Equal([true, false], countries.Take(2).Select(country => country.IsCountryConquered));
        Assert.Equal([false, false, true], countries.Take(3).Select(country => country.IsCountryLocked));
    }

    [Fact]
    public void Tour_team_beaten_again_pays_only_for_additional_stars()
    {
        Train(stars: 5);
        var ladder = Player.GetLadder();
        int team = GetRoute().Teams[0].Id;
        int stars = 0;
        int paid = 0;
        for (int i = 0; i < 12; i++)
        {
            var rewards = GetRoute().Teams[0].Rewards;
            var won = WinAgainst(team);
            paid += won.MoneyWon;
            Assert.Equal(won.StarsWon > stars ? rewards[won.StarsWon - 1] : "0", Format.Money(won.MoneyWon));
            stars = Math.Max(stars, won.StarsWon);
            Assert.Equal(
                (
                    stars,
                    stars switch
                    {
                        1 => 8_000,
                        2 => 12_000,
                        _ => 20_000,
                    }
                ),
                (GetRoute().Teams[0].Stars, paid)
            );
        }
        var after = Player.GetLadder();
        Assert.Equal(
            (ladder.UserTeam.RankingPoints, ladder.RewardedWinsLeft),
            (after.UserTeam.RankingPoints, after.RewardedWinsLeft)
        );
        Assert.Empty(Game.Send(ApiHelper.GetLadderMatches()).PreviousMatches);
    }

    [Fact]
    public void Manager_starts_with_elixir_until_the_first_world_tour_win()
    {
        int team = GetRoute().Teams[0].Id;
        Assert.Equal(2, ElixirAtStart());
        Train(stars: 5);
        WinAgainst(team);
        Assert.Equal(0, ElixirAtStart());

        int ElixirAtStart()
        {
            int id = Game.Send(ApiHelper.CreateWorldTourMatch(team)).MatchId;
            var match = Game.Send(ApiHelper.GetFiveOverMatch(id)).Match;
            Game.Send(ApiHelper.ForfeitFiveOverMatch(id));
            match.StartFirstInnings(isHomeTeamBattingFirst: true);
            match.StartSecondInnings();
            Assert.Equal(0, match.SecondInnings.ElixirCharges);
            return match.FirstInnings.ElixirCharges;
        }
    }

    [Fact]
    public void Some_tour_matches_start_at_half_time_with_a_scripted_first_chase()
    {
        World.Managers.Edit(Manager).Tour.Stars = [1, 1, 1, 1];
        World.Commit();
        var firstInnings = new[] { 0, 2, 3, 4, 5, 1, 1 }.Select(Begin).ToList();
        Assert.Equal(
            [null, false, false, true, null, true, true],
            firstInnings.Select(first => first?.IsManagerBattingSecond)
        );
        Assert.Equal(
            [5],
            Enumerable.Range(0, firstInnings.Count).Where(match => firstInnings[match] is { IsScripted: true })
        );
        Assert.StartsWith("Win, and lose", GetRoute().Teams[4].TwoStarsGoal);

        TourFirstInnings? Begin(int team)
        {
            var route = GetRoute().Teams;
            if (route[team].IsTeamLocked)
                return null;
            int id = Game.Send(ApiHelper.CreateWorldTourMatch(route[team].Id)).MatchId;
            var first = Game.Send(ApiHelper.GetFiveOverMatch(id)).Match.TourFirstInnings;
            Game.Send(ApiHelper.ForfeitFiveOverMatch(id));
            Assert.Equal(first != null, route[team].TargetMessage != "");
            return first;
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Tour_team_is_as_strong_in_the_match_as_on_its_page(bool isAimed)
    {
        var team = Game.Send(ApiHelper.GetWorldTourCountry(1, isAimed)).Teams[0];
        var match = Game.Send(
            ApiHelper.GetFiveOverMatch(Game.Send(ApiHelper.CreateWorldTourMatch(team.Id)).MatchId, isAimed)
        ).Match;
        Assert.Equal(
            (Rounding.WholeStars(match.AwayTeamBattingStrength), Rounding.WholeStars(match.AwayTeamBowlingStrength)),
            (team.BattingStars, team.BowlingStars)
        );
    }

    [Theory, InlineData(1, 1, 1), InlineData(8, 2, 20)]
    public void Tour_team_gets_stronger_only_against_a_far_stronger_club(float factor, float minRatio, float maxRatio)
    {
        var team = TourTeam.In(country: 0, rank: 1);
        Train(factor * 2);
        float usual = StarsOf(team.CreatePlayers(World.Now, FiveOverSides.Size));
        float actual = StarsOf(World.WorldTour.SideOf(team, Club, FiveOverSides.Size));
        Assert.InRange(actual / usual, minRatio, maxRatio);
        Assert.InRange(actual, 0, StarsOf(World.FiveOverSides.Of(Club)));

        static float StarsOf(List<Cricketer> side) => FiveOverSides.StarsOf(side).Total;
    }

    [Fact]
    public void World_tour_teams_get_stronger_from_country_to_country()
    {
        var strength = Enumerable
            .Range(0, TourTeam.Count)
            .Select(number =>
                new TourTeam(number)
                    .CreatePlayers(World.Now, FiveOverSides.Size)
                    .Sum(player => Ratings.Batting(player) + Ratings.Bowling(player))
            )
            .ToList();
        var countries = strength.Chunk(TourTeam.TeamsPerCountry).Select(teams => teams.Average()).ToList();
        Assert.Equal(countries.Order(), countries);
        Assert.InRange(
            strength[0],
            .5 * World.FiveOverSides.StarsOf(Club).Total,
            World.FiveOverSides.StarsOf(Club).Total
        );
        Assert.InRange(strength[^1], World.Clubs.Max(club => World.FiveOverSides.StarsOf(club).Total) * .9, 200);
        Assert.All(Enumerable.Range(0, TourTeam.Count), number =>
            Assert.NotEqual(
                (Club.Logo, Club.ShirtType),
                (new TourTeam(number).ClubFor(Club).Logo, new TourTeam(number).ClubFor(Club).ShirtType)
            )
        );
    }

    Club Club => OwnClub;

    WorldTourRouteData GetRoute() => Game.Send(ApiHelper.GetWorldTourCountry(1));

    /// <summary>Scales the skills of the manager's players, so that few matches are needed for a win.</summary>
    void Train(float stars)
    {
        foreach (int id in Club.PlayerIds)
            World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(stars / 2);
        World.Commit();
    }

    /// <summary>Plays against a team until it is beaten, and collects the rewards.</summary>
    MatchSummaryData WinAgainst(int team)
    {
        for (int i = 0; i < 30; i++)
        {
            int id = Game.Send(ApiHelper.CreateWorldTourMatch(team)).MatchId;
            var summary = Player.ReportResult(id, Player.PlayMatch(id));
            Assert.True(summary is { Status: "SUCCESS", IsWorldTourMatch: true }, summary.Message);
            if (!summary.IsMatchWinner)
                continue;
            Game.Send(ApiHelper.CollectFiveOverRewards(id, 1));
            return summary;
        }
        throw new InvalidOperationException("Thirty matches, and none won");
    }
}
