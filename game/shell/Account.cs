namespace Vantrel.Game;

/// <summary>
/// The manager's account on the server. New managers have a club that exists only on this machine, until they sign up.
/// </summary>
public sealed class Account(GameManager game)
{
    /// <summary>
    /// Holds the club of a new manager who hasn't signed up yet. As long as it holds one, the game starts with the
    /// sign-up page.
    /// </summary>
    public OfflineClub OfflineClub => field ??= new(game.Preferences, game.Dice);

    /// <summary>The crests that managers on the server have already chosen.</summary>
    public IReadOnlyList<string> TakenCrests { get; internal set; } = [];

    /// <summary>
    /// Whether the manager has gone past the page that presents their new club. Until then, the game starts with that
    /// page.
    /// </summary>
    public bool HasEnteredClub
    {
        get => game.Preferences.GetInt("has_entered_club", 1) == 1;
        set => game.Preferences.SetInt("has_entered_club", value ? 1 : 0);
    }

    /// <summary>The first page for a manager without a club.</summary>
    public Route FirstPage
    {
        get
        {
            bool hasPlayedFirstOver = game.Preferences.TutorialProgress != 0;
            return hasPlayedFirstOver ? new ToSignup() : new ToTutorialMatch();
        }
    }

    /// <summary>
    /// Signs the manager in. Saves the token and deletes the offline club in one step, so that the next start finds one
    /// of the two, even after a crash.
    /// </summary>
    public void SignIn(string authToken)
    {
        game.Preferences.AuthToken = authToken;
        game.Device.Identity.AuthToken = authToken;
        OfflineClub.Delete();
    }

    /// <summary>
    /// Deletes everything that this machine knows about the manager, so that the next start is like the first one.
    /// </summary>
    public void DeleteLocalData()
    {
        game.Preferences.DeleteAll();
        game.Events.DiscardPending();
        game.Display.Apply();
        OfflineClub.Delete();
        SignOut();
    }

    /// <summary>
    /// Deletes the manager's token from this machine. Without a password, they can't get back to their club.
    /// </summary>
    public void SignOut()
    {
        game.Reminders.CancelAll();
        game.Preferences.AuthToken = null;
        game.Networks.ClearAccessTokens();
        HasEnteredClub = true;
        game.Server.Disconnect();
        game.Manager = new();
        game.Device.Identity.AuthToken = null;
        game.Device.Identity.UserId = -1;
    }

    /// <summary>Identifies the device in requests to sign in, to sign up or to get help.</summary>
    public DeviceForm DeviceForm =>
        new() { DeviceType = game.Device.Identity.DeviceType, DeviceId = game.Device.Identity.DeviceId };
}
