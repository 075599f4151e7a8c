namespace Vantrel.Game.Tests;

public sealed class ClassicPlayerTests : ClubTests
{
    public ClassicPlayerTests()
    {
        JoinLeague();
        Game.Display.IsClassic = true;
        Game.FrameAnew(new ToHome());
    }

    [Fact]
    public void Player_can_be_fired_from_the_actions_menu()
    {
        int id = Own.PlayerIds[^1];
        Go(new ToPlayer(id));
        Play.Tap("Actions");
        Play.Tap("Fire player");
        Play.See("Other clubs may pay");
        Play.Tap("Yes");
        Play.Until(() => Game.Frame!.Content!.Route is ToPlayers);
        Assert.DoesNotContain(id, Own.PlayerIds);
    }

    [Fact]
    public void Player_page_keeps_the_chosen_season_while_another_page_is_open()
    {
        Go(new ToPlayer(Own.PlayerIds[0]));
        var season = Play.Screen.FindDeep<ClassicPlayerView>()!.Season;
        Play.Until(() => season.Options.Count > 1);
        Play.Tap(season);
        Play.Tap(season.Options[1]);
        Go(new ToPlayers());
        Game.Frame!.GoBack();
        Play.Until(() => season.Shown);
        Play.Wait(1);
        Assert.Equal(1, season.Chosen);
    }

    [Fact]
    public void Player_page_sections_depend_on_membership_and_on_the_players_club()
    {
        int own = Own.PlayerIds[0], onSale = World.Auctions.First(auction => auction.SellerId != Manager.ClubId).PlayerId;
        Go(new ToPlayer(own));
        See("Overview", "Academy", "History");

        Change(() => World.Managers.Change(Manager).MemberUntil = long.MaxValue);
        Go(new ToPlayer(onSale, OpenAcademyPage: true));
        See("Overview", "History", "Matches", "Prices");
        Assert.Equal(0, View().Sections.Chosen);

        ClassicPlayerView View() => Play.Screen.FindDeep<ClassicPlayerView>(view => view.Shown)!;
        void See(params string[] sections) =>
            Play.Until(() => View().Sections.Children.Where(section => section.Active).Select(section => section.Name).SequenceEqual(sections));
    }
}
