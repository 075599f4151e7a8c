namespace Vantrel.Game;

/// <summary>
/// A network that knows the manager's friends, and has its own pages for inviting them and for sharing posts.
/// </summary>
public abstract class FriendsNetwork(SocialNetwork settings, GameManager game) : Network(settings, game)
{
    /// <summary>Whether the network can list the manager's friends without asking for permission first.</summary>
    public abstract bool CanListFriends { get; }

    /// <summary>Asks the manager to let the game see their friends.</summary>
    public abstract Task<SignInResult> RequestFriendsAccess(Action<Uri> openPage, CancellationToken stop);

    /// <summary>The request that asks the server which of the manager's friends play on it.</summary>
    public abstract ApiRequest<ApiResponse> FindFriendsRequest { get; }

    /// <summary>Returns null if the network doesn't answer.</summary>
    public abstract Task<FriendProfilesData?> GetInvitableFriends();

    /// <param name="ids">The friends' IDs on the network.</param>
    public abstract Task<InvitationResult> Invite(
        IEnumerable<string> ids,
        Action<Uri> openPage,
        CancellationToken stop
    );

    /// <returns>The network's answer. Null if <paramref name="stop"/> was cancelled first.</returns>
    public abstract Task<string?> Share(FacebookPost post, Action<Uri> openPage, CancellationToken stop);
}
