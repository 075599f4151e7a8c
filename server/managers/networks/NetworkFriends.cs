namespace Vantrel.Server;

/// <summary>Connects managers who are friends on Facebook, and lets managers post their successes there.</summary>
sealed class NetworkFriends(World world)
{
    const int MaxFriends = 5000;

    SocialNetwork? Facebook => world.Options.Networks.FirstOrDefault(network => network.Name == SocialNetwork.Facebook);

    /// <summary>
    /// Asks Facebook for the manager's friends, as a list from the game could be forged. Friends who haven't shared
    /// their own list with the game are missing.
    /// </summary>
    /// <param name="accessToken">The manager's access token for Facebook.</param>
    /// <returns>The friends' IDs on Facebook.</returns>
    /// <exception cref="Refusal">Facebook doesn't answer, or the access token belongs to somebody else.</exception>
    public async Task<List<string>> RequestFriendIds(string accessToken, string managerId)
    {
        string query = ApiHelper.ToQueryString([
            ("fields", $"id,friends.limit({MaxFriends}){{id}}"),
            ("access_token", accessToken),
        ]);
        try
        {
            string answer = await NetworkTokens.Web.GetStringAsync($"{Facebook?.ApiAddress}/me?{query}");
            if (Json.TryFromJson<FacebookPerson>(answer) is { } person && person.Id == managerId)
                return person.Friends.Friends.ConvertAll(friend => friend.Id);
        }
        catch (Exception fault)
            when (fault is HttpRequestException or TaskCanceledException or InvalidOperationException)
        {
            world.Options.Log($"{SocialNetwork.Facebook}: {fault.Message}");
        }
        throw new Refusal(Refusals.FriendsUnavailable(SocialNetwork.Facebook));
    }

    /// <returns>The message for the manager.</returns>
    public string AddFriends(Manager manager, List<string> ids)
    {
        var friends = ids.Select(id => world.NetworkAccounts.Find(SocialNetwork.Facebook, id))
            .OfType<Manager>()
            .ToList();
        if (friends.Count == 0)
            return "None of your friends are playing Vantrel. Invite them to join you!";
        int newFriends = friends.Count(friend =>
            world.Friendships.MakeFriends(manager, friend, SocialNetwork.Facebook)
        );
        return newFriends == 0
            ? "You're already friends with everybody you know here."
            : $"{Quantity.Of(newFriends, "friend")} found: play against them!";
    }

    /// <summary>
    /// The contents of a post that links to the club's web page. Empty if this server has no website.
    /// </summary>
    public FacebookPost CreatePost(Manager manager, string title)
    {
        if (Facebook == null || world.Options.Website == "")
            return new();
        return new()
        {
            LinkUrl = new Team { Id = manager.ClubId }.GetShareUrl(world.Options.Website),
            LinkName = title,
            LinkCaption = "Vantrel",
            LinkDescription =
                $"{manager.Name} runs {world.Clubs[manager.ClubId].Name}. Found your own club, and play against them!",
        };
    }
}

sealed partial class World
{
    public NetworkFriends NetworkFriends => field ??= Component<NetworkFriends>();
}
