namespace Vantrel.Game;

/// <summary>Who plays here: a manager whom the server knows, or one whose club lives on this machine until it does.</summary>
public sealed class Account(GameManager game)
{
    /// <summary>A game that starts with one goes on at the sign-up page.</summary>
    public FoundedClub Founded => field ??= new(game.Preferences, game.Dice);

    /// <summary>The crests of those who play on the server already.</summary>
    public IReadOnlyList<string> WornCrests { get; internal set; } = [];

    /// <summary>A manager who has founded his club finds it presented until he enters it.</summary>
    public bool HasEntered
    {
        get => game.Preferences.GetInt("has_entered_club", 1) == 1;
        set => game.Preferences.SetInt("has_entered_club", value ? 1 : 0);
    }

    /// <summary>Where somebody begins who has no club.</summary>
    public Way Beginning => game.Preferences.FirstSteps == 0 ? new ToFirstOver() : new ToSignup();

    /// <summary>
    /// From now on the manager is signed in. The token comes to disk in the same moment in which a new manager's club
    /// leaves it: however the game ends, the next start finds one of them.
    /// </summary>
    public void Remember(string authToken)
    {
        game.Preferences.AuthToken = authToken;
        game.Device.Identity.AuthToken = authToken;
        Founded.Forget();
    }

    /// <summary>Forgets who played here: the next start is a first start.</summary>
    public void Forget()
    {
        game.Preferences.DeleteAll();
        game.Events.Forget();
        game.Display.Apply();
        Founded.Forget();
        SignOut();
    }

    /// <summary>Takes the manager's token from this machine. Without a password nothing else leads to his club.</summary>
    public void SignOut()
    {
        game.Reminders.CancelAll();
        game.Preferences.AuthToken = null;
        game.Networks.Forget();
        HasEntered = true;
        game.Server.HangUp();
        game.Manager = new();
        (game.Device.Identity.AuthToken, game.Device.Identity.UserId) = (null, -1);
    }

    /// <summary>Goes along when a manager signs in or up, or asks for help.</summary>
    public DeviceForm Device => new() { DeviceType = game.Device.Identity.DeviceType, DeviceId = game.Device.Identity.DeviceId };
}
