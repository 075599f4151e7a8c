namespace Vantrel.Game;

/// <summary>Pages of a server that knows other networks.</summary>
static class SampleNetworks
{
    public static RealPage On(Way way, params string[] presses) => On(new RealPage(way) { Presses = presses });

    public static RealPage On(RealPage page)
    {
        page.Game.Networks.All = [new Friendly(page.Game), new GoogleNetwork(new() { Name = SocialNetwork.Google }, page.Game)];
        return page;
    }

    /// <summary>It tells at once whom one could invite.</summary>
    sealed class Friendly(GameManager game) : FacebookNetwork(new() { Name = SocialNetwork.Facebook }, game)
    {
        public override bool KnowsFriends => true;

        public override Task<FacebookInvitesData?> InvitableFriends() => Task.FromResult<FacebookInvitesData?>(SampleFriends.Strangers);
    }
}
