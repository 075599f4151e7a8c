using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the Challenger Cup and the Independence Cup, from the invitation to the first opponent.</summary>
public sealed class SeasonCupPageTests : ClubTests
{
    /// <summary>
    /// The names of the boosts that the manager has chosen, one for each team that takes part in a cup.
    /// </summary>
    IEnumerable<string> ChosenBoosts => World.EntriesOf[OwnClub.Id].Select(entry => Boosts.Names[entry.Boost - 1]);

    /// <summary>Gives the club a league, and the manager the level and the Glintcoins that both cups require.</summary>
    void UnlockCups(int glintcoins = 20)
    {
        UnlockFeature(Feature.ChallengerCup);
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Glintcoins = glintcoins;
        });
    }

    /// <summary>A boost makes the manager's side stronger in the cup, here in fielding.</summary>
    [Fact]
    public void Challenger_Cup_entry_is_followed_by_the_choice_of_a_boost()
    {
        UnlockCups();
        Go(new ToChallengerCup());

        Driver.Tap("Get your pass");
        Driver.See("Which boost do we want");
        Driver.Tap("Fielding +30%");
        Driver.Tap("Done");

        Driver.See("Draw in");
        Assert.Equal(["Fielding +30%"], ChosenBoosts);
    }

    [Fact]
    public void Challenger_Cup_page_shows_the_first_match_after_the_draw()
    {
        UnlockCups();
        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
        // the page would ask a manager without a boost to choose one first
        const int AnyBoost = 1;
        ChangeWorld(() => World.CupRounds.Enter(cup, Manager).Boost = AnyBoost);
        AdvanceToDraw(cup);
        Go(new ToHome());
        ClosePopups();

        Go(new ToChallengerCup());

        Driver.See("Round of 128 in");
        Driver.See("Set line-up");
    }

    [Fact]
    public void Home_offers_a_boost_instead_of_entry_after_entering_the_Challenger_Cup()
    {
        UnlockCups();
        Go(new ToHome());
        ClosePopups();

        Driver.Tap("Challenger Cup");
        Driver.Tap("Take part");
        Driver.See("We're in!");
        Driver.Press(Key.Escape);

        Driver.Tap("Challenger Cup");
        Driver.See("Which boost do we want");
    }

    [Fact]
    public void Home_offers_the_Challenger_Cup_once_the_manager_can_afford_it()
    {
        UnlockCups(glintcoins: ChallengerCup.Fee - 1);
        Go(new ToHome());
        ClosePopups();
        Driver.Wait(5);
        Driver.DontSee("Take part");

        SetGlintcoins(ChallengerCup.Fee);
        // the home page makes its offers whenever the manager comes to it
        Go(new ToSquadUpdate());
        Go(new ToHome());

        Driver.See("Take part");
    }

    /// <summary>
    /// Enters the Independence Cup with two teams. Each has a ticket, which shows the boost that the manager has chosen
    /// for it.
    /// </summary>
    void EnterTwoTeams()
    {
        UnlockCups();
        Go(new ToIndependenceCup());
        Driver.Tap("Join");
        Driver.Tap("Enter another team");
        Driver.Tap("Yes");
        Driver.See($"{OwnClub.Name} II");
    }

    /// <summary>Opens the list of boosts by pressing the text on the selected ticket.</summary>
    BoostView OpenBoosts(string currentBoost)
    {
        Driver.Tap(currentBoost);
        Driver.WaitUntil(() => Game.FindDeep<BoostView>() is { IsNoticed: true });
        return Game.FindDeep<BoostView>()!;
    }

    /// <summary>Changes the boost of the selected ticket.</summary>
    /// <param name="from">The text that is on the ticket now.</param>
    void ChangeBoost(string from, string to)
    {
        OpenBoosts(from);
        Driver.Tap(to);
        Driver.Tap("Use it");
        Driver.WaitUntil(() => Game.FindDeep<BoostView>() == null);
    }

    /// <summary>A club can enter several teams. Each has a ticket, which shows its boost.</summary>
    [Fact]
    public void First_Independence_Cup_boost_applies_to_all_tickets()
    {
        EnterTwoTeams();

        ChangeBoost(from: "Choose a boost", to: "Batting +10%");

        Assert.Equal(["Batting +10%", "Batting +10%"], ChosenBoosts);
    }

    /// <summary>The club has two teams, and a ticket for each. The first boost applies to both.</summary>
    [Fact]
    public void Later_Independence_Cup_boost_applies_to_the_selected_ticket_alone()
    {
        EnterTwoTeams();
        ChangeBoost(from: "Choose a boost", to: "Batting +10%"); // on both tickets

        Driver.Tap("Ticket 1");
        Driver.Settle();
        ChangeBoost(from: "Batting +10%", to: "Fielding +30%");

        Assert.Equal(["Fielding +30%", "Batting +10%"], ChosenBoosts);
    }

    [Fact]
    public void Independence_Cup_boost_has_to_be_selected_before_it_is_applied()
    {
        EnterTwoTeams();
        var boosts = OpenBoosts("Choose a boost");

        Driver.Tap(boosts.ApplyButton);

        Driver.See("Choose a new boost first!");
    }
}
