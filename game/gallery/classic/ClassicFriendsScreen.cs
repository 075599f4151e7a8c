/*
 * Shows the classic home view and opens the friends board over it, both by itself and when the
 * Friends button is pressed.
 */
namespace Vantrel.Game;

/// <summary>The classic table of friends, one of whom asks for points.</summary>
public sealed class ClassicFriendsScreen : ClassicScreen
{
    protected override Node Build()
    {
        var home = new ClassicHomeView();
        home.Show(SampleClassic.Home, Manager, _ => null);
        home.Friends.Pressed = Open;
        // Put off, so that Build can return the home view before the board is added above it.
        Screen!.Soon(Open);
        return Show(home, Manager, place: 0);
    }

    new void Open()
    {
        var friends = Screen!.Above.Add(new FriendsBoard());
        var data = SampleFriends.Full;
        data.DonationRequests = [new() { Id = 1, User = data.OnlineFriends[0], DonationPoints = 151, NextLevelName = "Titan" }];
        friends.Show(data);
    }
}
