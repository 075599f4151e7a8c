using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the Challenger Cup and the Independence Cup, from the invitation to the first opponent.</summary>
public sealed class SeasonCupPageTests : ClubTests
{
    /// <summary>The names of the boosts that the manager has chosen, one for each team that takes part in a cup.</summary>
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

    [Fact]
    public void Challenger_Cup_entry_is_followed_by_a_boost_and_an_opponent()
    {
        UnlockCups();

        Go(new ToChallengerCup());
        Driver.Tap("Get your pass");
        Driver.See("Which boost do we want");
        Driver.Tap("Fielding +30%");
        Driver.Tap("Done");
        Driver.See("Draw in");
        Assert.Equal(["Fielding +30%"], ChosenBoosts);

        var entry = World.EntriesOf[OwnClub.Id].Single();
        AdvanceToDraw(World.Cups[entry.CupId]);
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

        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = ChallengerCup.Fee);
        Go(new ToSquadUpdate());
        Go(new ToHome());

        Driver.See("Take part");
    }

    [Fact]
    public void First_Independence_Cup_boost_applies_to_all_tickets_until_one_is_changed()
    {
        UnlockCups();
        Go(new ToIndependenceCup());
        Driver.Tap("Join");
        Driver.Tap("Enter another team");
        Driver.Tap("Yes");
        Driver.See($"{OwnClub.Name} II");

        Driver.Tap("Choose a boost");
        WaitForBoostPopup();
        Driver.Tap(Game.FindDeep<BoostView>()!.ApplyButton);
        Driver.See("Choose a new boost first!");
        Driver.Tap("Batting +10%");
        Driver.Tap("Use it");

        Driver.Tap("Ticket 1");
        Driver.Wait(1);
        Driver.Tap("Batting +10%");
        WaitForBoostPopup();
        Driver.Tap("Fielding +30%");
        Driver.Tap("Use it");
        Driver.WaitUntil(() => Game.FindDeep<BoostView>() == null);

        Assert.Equal(["Fielding +30%", "Batting +10%"], ChosenBoosts);

        void WaitForBoostPopup() => Driver.WaitUntil(() => Game.FindDeep<BoostView>() is { IsNoticed: true });
    }
}
