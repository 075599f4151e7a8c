namespace Vantrel.Game;

/// <summary>A network that tells of the manager's friends, and has pages of its own on which he invites them and shows them something.</summary>
public abstract class FriendsNetwork(SocialNetwork facts, GameManager game) : Network(facts, game)
{
    /// <summary>Whether the network tells it without asking him first.</summary>
    public abstract bool KnowsFriends { get; }

    /// <summary>Has him allow it.</summary>
    public abstract Task<SignedIn> AskForFriends(Action<Uri> open, CancellationToken stop);

    /// <summary>Has the server find those who play here.</summary>
    public abstract Address<ResponseDataModel> FindPlayers { get; }

    /// <summary>Null: the network doesn't tell.</summary>
    public abstract Task<FacebookInvitesData?> InvitableFriends();

    /// <param name="ids">By which the network knows them.</param>
    public abstract Task<AppRequestReturnData> Invite(IEnumerable<string> ids, Action<Uri> open, CancellationToken stop);

    /// <returns>What the network says of it; null: nothing so far.</returns>
    public abstract Task<string?> Share(FbShareData post, Action<Uri> open, CancellationToken stop);
}
