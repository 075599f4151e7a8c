namespace Vantrel.Game.Tests;

public sealed class ClassicPlayerTests : ClubTests
{
    public ClassicPlayerTests()
    {
        JoinLeague();
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome());
    }

    [Fact]
    public void Player_can_be_fired_from_the_actions_menu()
    {
        int id = OwnClub.PlayerIds[^1];
        Go(new ToPlayer(id));
        Driver.Tap("Actions");
        Driver.Tap("Fire player");
        Driver.See("You could try to sell him for");
        Driver.Tap("Yes");
        Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToSquad);
        Assert.DoesNotContain(id, OwnClub.PlayerIds);
    }

    [Fact]
    public void Player_page_keeps_the_chosen_season_while_another_page_is_open()
    {
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        var season = Driver.Screen.FindDeep<ClassicPlayerView>()!.Season;
        Driver.WaitUntil(() => season.Options.Count > 1);
        Driver.Tap(season);
        Driver.Tap(season.Options[1]);
        Go(new ToSquad());
        Game.Frame!.OnBack();
        Driver.WaitUntil(() => season.IsVisible);
        Driver.Wait(1);
        Assert.Equal(1, season.SelectedIndex);
    }

    [Fact]
    public void Player_page_sections_depend_on_membership_and_on_the_players_club()
    {
        int own = OwnClub.PlayerIds[0];
        int onSale = World.Auctions.First(auction => auction.SellerId != Manager.ClubId).PlayerId;
        Go(new ToPlayer(own));
        See("Overview", "Academy", "History");

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        Go(new ToPlayer(onSale, OpenAcademyPage: true));
        See("Overview", "History", "Matches", "Prices");
        Assert.Equal(0, View().Sections.SelectedIndex);

        ClassicPlayerView View() => Driver.Screen.FindDeep<ClassicPlayerView>(view => view.IsVisible)!;
        void See(params string[] sections) =>
            Driver.WaitUntil(() =>
                View()
                    .Sections.Children.Where(section => section.Active)
                    .Select(section => section.Name)
                    .SequenceEqual(sections)
            );
    }
}
