namespace Vantrel.Server;

/// <summary>
/// What Facebook has managers do together here: who are friends there are friends here too, and what somebody has won, he can show them.
/// </summary>
sealed class NetworkFriends(World world)
{
    const int Most = 5000;

    SocialNetwork? Facebook => world.Options.Networks.FirstOrDefault(network => network.Name == SocialNetwork.Facebook);

    /// <summary>Asks the network itself, for a game could say anything. Friends of his who haven't let the game know theirs aren't told.</summary>
    /// <param name="key">Opens what he has allowed there.</param>
    /// <returns>By what the network knows them.</returns>
    /// <exception cref="Refusal">It doesn't answer, or the key is somebody else's.</exception>
    public async Task<List<string>> Ask(string key, string managerId)
    {
        string query = ApiHelper.GetParamString([("fields", $"id,friends.limit({Most}){{id}}"), ("access_token", key)]);
        try
        {
            string answer = await NetworkTokens.Web.GetStringAsync($"{Facebook?.Answers}/me?{query}");
            if (Json.TryFromJson<FacebookPerson>(answer) is { } person && person.Id == managerId) return person.Friends.Data.ConvertAll(friend => friend.Id);
        }
        catch (Exception fault) when (fault is HttpRequestException or TaskCanceledException or InvalidOperationException)
        {
            world.Options.Log($"{SocialNetwork.Facebook}: {fault.Message}");
        }
        throw new Refusal(Refusals.ShowsNoFriends(SocialNetwork.Facebook));
    }

    /// <returns>What the manager reads of it.</returns>
    public string Unite(Manager manager, List<string> ids)
    {
        var friends = ids.Select(id => world.NetworkAccounts.Find(SocialNetwork.Facebook, id)).OfType<Manager>().ToList();
        int found = friends.Count(friend => world.Friendships.Unite(manager, friend, SocialNetwork.Facebook));
        return friends.Count == 0 ? "None of your friends are playing Vantrel. Invite them to join you!"
            : found == 0 ? "You have all your friends who play here already." : $"{Quantity.Of(found, "friend")} found: play against them!";
    }

    /// <summary>A post leads to the club's page on the web: without a website there is none.</summary>
    public FbShareData PostOf(Manager manager, string title) => Facebook == null || world.Options.Website == "" ? new() : new()
    {
        LinkUrl = new Team { Id = manager.ClubId }.GetShareUrl(world.Options.Website), LinkName = title, LinkCaption = "Vantrel",
        LinkDescription = $"{manager.Name} runs {world.Clubs[manager.ClubId].Name}. Found a club of your own, and play against them!",
    };
}

sealed partial class World
{
    public NetworkFriends NetworkFriends => field ??= Part<NetworkFriends>();
}
