namespace Vantrel.Server.Tests;

/// <summary>Tests what a manager gains who has beaten all ten teams in the first country of the world tour.</summary>
public sealed class ConqueredCountryTests(ConqueredCountry wonTour) : IClassFixture<ConqueredCountry>
{
    GameClient Game => wonTour.Game;
    World World => wonTour.World;

    /// <summary>On the world tour, a manager plays against the ten teams of a country in turn.</summary>
    [Fact]
    public void Each_win_unlocks_the_next_team()
    {
        for (int wins = 0; wins < 10; wins++)
            Assert.Equal(Enumerable.Range(1, wins + 1), wonTour.GetUnlockedTeams(afterWins: wins));
    }

    [Fact]
    public void Country_page_shows_the_stars_won_against_each_team()
    {
        var stars = wonTour.Teams.Select(team => team.Stars);
        Assert.Equal(wonTour.Wins.Select(win => win.StarsWon), stars);
        Assert.All(stars, count => Assert.InRange(count, 1, 3));
    }

    [Fact]
    public void Only_the_win_against_the_last_team_conquers_the_country()
    {
        Assert.True(wonTour.Wins[^1].HasConqueredCountry);
        Assert.All(wonTour.Wins.SkipLast(1), win => Assert.False(win.HasConqueredCountry));
    }

    [Fact]
    public void Only_the_win_that_conquers_the_country_earns_a_coach_card()
    {
        Assert.True(HasCardFrom(wonTour.Wins[^1]));
        Assert.All(wonTour.Wins.SkipLast(1), win => Assert.False(HasCardFrom(win)));

        bool HasCardFrom(MatchSummaryData win) =>
            World.CoachCards.CardsOf(wonTour.Manager).Any(card => card.Id == win.CoachCardWon.Id);
    }

    /// <summary>The manager has beaten all teams of the first country, which conquers it.</summary>
    [Fact]
    public void Conquered_country_unlocks_the_next_one()
    {
        var countries = Game.Send(ApiHelper.GetWorldTour()).Countries;
        Assert.Equal([true, false, false], countries.Take(3).Select(country => country.IsCountryConquered));
        Assert.Equal([false, false, true], countries.Take(3).Select(country => country.IsCountryLocked));
    }

    /// <summary>One star earns 8,000, two stars earn 12,000, and three earn 20,000.</summary>
    [Fact]
    public void Stars_of_the_world_tour_earn_money()
    {
        int[] moneyByStars = [0, 8_000, 12_000, 20_000];

        Assert.NotEmpty(wonTour.Wins);
        Assert.All(wonTour.Wins, win =>
            Assert.Equal(moneyByStars[win.StarsWon], GetPaymentFor(win, PaymentCurrency.Money))
        );
    }

    /// <summary>The win against the last team of a country conquers it.</summary>
    [Fact]
    public void Only_the_win_that_conquers_the_country_earns_Glintcoins()
    {
        Assert.Equal(25, wonTour.GlintcoinsReward);
        Assert.Equal(25, GetPaymentFor(wonTour.Wins[^1], PaymentCurrency.Glintcoins));
        Assert.All(wonTour.Wins.SkipLast(1), win => Assert.Equal(0, GetPaymentFor(win, PaymentCurrency.Glintcoins)));
    }

    /// <summary>Returns what the finances list as earned by a win, or 0 if they don't list it.</summary>
    long GetPaymentFor(MatchSummaryData win, PaymentCurrency currency) =>
        World
            .Bank.PaymentsOf(wonTour.OwnClub, currency)
            .Where(payment => payment.Description == $"Won against {win.Match.AwayTeamName}")
            .Sum(payment => payment.Amount);

    /// <summary>All matches on the world tour have five overs.</summary>
    [Fact]
    public void Wins_on_the_world_tour_count_towards_the_checklist()
    {
        Assert.Equal(10, wonTour.Wins.Count);

        var steps = Game.Send(ApiHelper.GetFirstSteps()).ChecklistData;

        Assert.True(steps.Single(step => step.Title == "Win 5 five-over matches").IsCompleted);
    }
}

/// <summary>A manager who has beaten all teams in the first country, each once.</summary>
public sealed class ConqueredCountry : WorldTourManagerTests
{
    internal readonly List<MatchSummaryData> Wins = [];

    /// <summary>For each number of wins, starting with 0: the numbers of the teams that could be played then.</summary>
    readonly List<List<int>> unlockedTeams = [];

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
            unlockedTeams.Add(ListUnlockedTeams());
            Wins.Add(WinAgainst(team.Id));
        }
        Teams = GetTeams();
    }

    List<int> ListUnlockedTeams() =>
        [.. GetTeams().Index().Where(team => !team.Item.IsTeamLocked).Select(team => team.Index + 1)];

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Manager Manager => base.Manager;
    internal new Club OwnClub => base.OwnClub;

    internal List<int> GetUnlockedTeams(int afterWins) => unlockedTeams[afterWins];
}
