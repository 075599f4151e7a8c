using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ShopTests : ClubTests
{
    [Fact]
    public void Power_ups_are_bought_after_a_question_and_who_cannot_pay_is_led_to_more_glintcoins()
    {
        Change(() => World.Bank.PayGlintcoins(World.Managers.Change(Manager), 10 - Manager.Glintcoins, "A present"));
        Play.See("Play now");
        int before = World.PowerUps.HeldBy(Manager);
        Go(new ToShop(AutoOpenGetMorePanel: true));
        Play.Tap("5 power-ups");
        Play.See("This will cost");
        Assert.Equal(before, World.PowerUps.HeldBy(Manager));
        Play.Tap("Yes");
        Play.See("Purchase Successful, Claim now!");
        Assert.Equal(before + 5, World.PowerUps.HeldBy(Manager));

        var shop = Game.FindDeep<ShopView>()!;
        shop.PowerUps.More.Press();
        Play.Tap("10 power-ups");
        Play.Until(() => shop.Departments.Chosen == 1);
    }

    [Theory]
    [InlineData("", 0), InlineData(ToShop.Glintcoins, 1), InlineData(ToShop.Membership, 2)]
    public void It_opens_at_the_counter_that_is_wanted(string section, int counter)
    {
        Play.Screen.Guarded(() => Game.Go("OneStopShopPopup", new() { StringVals = [new() { Key = "scroll_to_section", Value = section }] }));
        Play.Until(() => Game.FindDeep<ShopView>() is { } shop && shop.Departments.Chosen == counter);
    }

    [Fact]
    public void Kits_lead_to_whoever_can_use_what_was_in_them()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(4);
            World.Bank.PayGlintcoins(Manager, 10, "A present");
        });
        Play.See("Play now");
        Go(new ToPersonalCoach());
        Go(new ToShop("PERSONAL_COACH"));
        Play.Tap("Pioneer kit");
        Play.Tap("Buy");
        SeeAll();
        Play.Tap("Great!");
        Play.Until(() => Game.Page is { Way: ToPersonalCoach });

        Go(new ToShop());
        Play.Tap("Today's kit");
        SeeAll();
        Play.Tap("To your scout");
        Play.Until(() => Game.Page is { Way: ToScout });

        void SeeAll() => Play.Until(() =>
        {
            Play.Press(Key.Space);
            return Play.Says("All yours!");
        });
    }
}
