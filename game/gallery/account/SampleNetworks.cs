namespace Vantrel.Game;

/// <summary>Creates pages as they look when the server supports social networks.</summary>
static class SampleNetworks
{
    public static GamePage OpenPage(Route route, params string[] presses) =>
        OpenPage(new GamePage(route) { Presses = presses });

    public static GamePage OpenPage(GamePage page)
    {
        page.Game.Networks.All =
        [
            new FriendsNetworkStub(page.Game),
            new GoogleNetwork(new() { Name = SocialNetwork.Google }, page.Game),
        ];
        return page;
    }

    /// <summary>A social network on which the manager has friends to invite.</summary>
    sealed class FriendsNetworkStub(GameManager game) : FacebookNetwork(new() { Name = SocialNetwork.Facebook }, game)
    {
        public override bool CanListFriends => true;

        public override Task<FriendProfilesData?> GetInvitableFriends() =>
            Task.FromResult<FriendProfilesData?>(SampleFriends.InvitablePeople);
    }
}
