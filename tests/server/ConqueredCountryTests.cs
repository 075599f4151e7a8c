namespace Vantrel.Server.Tests;

/// <summary>Tests what a manager gains who has beaten all ten teams in the first country of the world tour.</summary>
public sealed class ConqueredCountryTests(ConqueredCountry playedTour) : IClassFixture<ConqueredCountry>
{
    GameClient Game => playedTour.Game;
    World World => playedTour.World;

    /// <summary>
    /// On the world tour, a manager plays against the teams of a country in turn. At first, only the first team can be
    /// challenged.
    /// </summary>
    [Fact]
    public void Each_win_unlocks_the_next_team()
    {
        int teamCount = playedTour.Wins.Count;
        for (int wins = 0; wins < teamCount; wins++)
        {
            var isLocked = Enumerable.Range(0, teamCount).Select(team => team > wins);
            Assert.Equal(isLocked, playedTour.LockedTeamsByWins[wins]);
        }
    }

    [Fact]
    public void Country_page_shows_the_stars_won_against_each_team()
    {
        var stars = playedTour.Teams.Select(team => team.Stars);
        Assert.Equal(playedTour.Wins.Select(win => win.StarsWon), stars);
        Assert.All(stars, count => Assert.InRange(count, 1, 3));
    }

    [Fact]
    public void Only_the_win_against_the_last_team_conquers_the_country_and_earns_a_coach_card()
    {
        var cardIds = World.CoachCards.CardsOf(playedTour.Manager).Select(card => card.Id).ToList();
        var lastWin = playedTour.Wins[^1];
        Assert.True(lastWin.HasConqueredCountry);
        Assert.Contains(lastWin.CoachCardWon.Id, cardIds);

        foreach (var earlierWin in playedTour.Wins.SkipLast(1))
        {
            Assert.False(earlierWin.HasConqueredCountry);
            // an empty card, which the manager doesn't have
            Assert.DoesNotContain(earlierWin.CoachCardWon.Id, cardIds);
        }
    }

    /// <summary>The manager has beaten all teams of the first country, which conquers it.</summary>
    [Fact]
    public void Conquered_country_unlocks_the_next_one()
    {
        var countries = Game.Send(ApiHelper.GetWorldTour()).Countries;
        Assert.Equal([true, false, false], countries.Take(3).Select(country => country.IsCountryConquered));
        Assert.Equal([false, false, true], countries.Take(3).Select(country => country.IsCountryLocked));
    }

    /// <summary>The manager has beaten all teams of the first country, and won up to three stars against each.</summary>
    [Fact]
    public void Stars_of_the_world_tour_earn_money()
    {
        // payments from the league are left out, because league matches may have been played in the meantime
        var payments = World
            .Bank.PaymentsOf(playedTour.OwnClub, PaymentCurrency.Money)
            .Where(payment => payment.Category != MoneyKind.League);

        int moneyForStars = playedTour.Teams.Sum(team => ConqueredCountry.GetMoneyFor(team.Stars));
        Assert.Equal(moneyForStars, payments.Sum(payment => payment.Amount));
    }

    /// <summary>The manager has beaten all teams of the first country, which conquers it.</summary>
    [Fact]
    public void Conquered_country_earns_Glintcoins()
    {
        var payments = World
            .Bank.PaymentsOf(playedTour.OwnClub, PaymentCurrency.Glintcoins)
            .Where(payment => payment.Description.StartsWith("Won"));
        Assert.Equal(playedTour.GlintcoinsReward, payments.Sum(payment => payment.Amount));
    }

    [Fact]
    public void Wins_on_the_world_tour_count_towards_the_checklist()
    {
        // the manager has won ten matches on the tour, and each had five overs
        var steps = Game.Send(ApiHelper.GetFirstSteps()).ChecklistData;
        Assert.True(steps.Single(step => step.Title == "Win 5 five-over matches").IsCompleted);
    }
}

/// <summary>A manager who has beaten all teams in the first country, each once.</summary>
public sealed class ConqueredCountry : WorldTourManagerTests
{
    internal readonly List<MatchSummaryData> Wins = [];

    /// <summary>For each number of wins, starting with 0: whether each team was locked at that time.</summary>
    internal readonly List<List<bool>> LockedTeamsByWins = [];

    /// <summary>The teams after the last win.</summary>
    internal readonly List<WorldTourRouteTeam> Teams;
    internal readonly int GlintcoinsReward;

    public ConqueredCountry()
    {
        StrengthenClub();
        var country = GetFirstCountry();
        GlintcoinsReward = country.GlintcoinsReward;
        foreach (var team in country.Teams)
        {
            LockedTeamsByWins.Add(GetTeams().ConvertAll(other => other.IsTeamLocked));
            Wins.Add(WinAgainst(team.Id));
        }
        Teams = GetTeams();
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Manager Manager => base.Manager;
    internal new Club OwnClub => base.OwnClub;

    internal static int GetMoneyFor(int stars) => MoneyFor(stars);
}
