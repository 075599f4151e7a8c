namespace Vantrel.Game;

/// <summary>Creates pages for a server that is connected to social networks.</summary>
static class SampleNetworks
{
    public static RealPage On(Route route, params string[] presses) => On(new RealPage(route) { Presses = presses });

    public static RealPage On(RealPage page)
    {
        page.Game.Networks.All = [new Friendly(page.Game), new GoogleNetwork(new() { Name = SocialNetwork.Google }, page.Game)];
        return page;
    }

    /// <summary>A network that has friends to invite.</summary>
    sealed class Friendly(GameManager game) : FacebookNetwork(new() { Name = SocialNetwork.Facebook }, game)
    {
        public override bool KnowsFriends => true;

        public override Task<FacebookInvitesData?> InvitableFriends() => Task.FromResult<FacebookInvitesData?>(SampleFriends.Strangers);
    }
}
