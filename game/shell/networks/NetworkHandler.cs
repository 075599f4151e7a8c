namespace Vantrel.Game;

/// <summary>
/// Lets the manager sign in to external networks, and connects their club to an account there. Can be used by any page.
/// </summary>
public sealed class NetworkHandler(BaseController page)
{
    const string UseHere = "Use it for this club";
    const string GoThere = "Open the other club";
    const string LeaveAll = "Leave it as is";

    GameManager Game => page.Game;

    /// <summary>
    /// Waits until the manager has finished something in their browser, or has cancelled it in the game.
    /// </summary>
    /// <param name="work">Runs on another thread. Its first argument opens a page in the browser.</param>
    public async Task<T> RunInBrowser<T>(string message, Func<Action<Uri>, CancellationToken, Task<T>> work)
    {
        var stop = new CancellationTokenSource();
        var popup = page.Show(new BrowserPopup(message));
        var cancelling = page.Run(async () =>
        {
            await popup.UntilClosed();
            stop.Cancel();
        });
        try
        {
            return await page.RootView.Screen!.WaitFor(Task.Run(() => work(Open, stop.Token)));
        }
        finally
        {
            cancelling.Stop();
            stop.Cancel();
            popup.ClosePopup();
        }

        void Open(Uri address)
        {
            // if no browser opens, the manager can still copy the address
            popup.Address = address;
            Game.Networks.OpenInBrowser(address);
        }
    }

    /// <summary>Asks the manager to sign in to the network in their browser.</summary>
    /// <param name="failed">Called with the reason if the manager hasn't signed in.</param>
    /// <returns>The token that proves the manager's identity to the server. Null if they haven't signed in. A toast
    /// then tells them so.</returns>
    public async Task<string?> SignIn(Network network, Action<string>? failed = null)
    {
        var result = await RunInBrowser($"Log in with {network.Name} there, then come back here.", network.SignIn);
        if (result.Error is { } error)
            failed?.Invoke(error);
        return CheckSignIn(result, network) ? result.IdToken : null;
    }

    /// <summary>
    /// Returns whether the manager has signed in. If not, a toast tells them that they can try again.
    /// </summary>
    public bool CheckSignIn(SignInResult result, Network network)
    {
        if (result.Error is not { } error)
            return true;
        Game.Device.Log($"{network.Name}: {error}");
        Game.Dialogs.ShowToast($"You haven't logged in with {network.Name}. Try again whenever you like!");
        return false;
    }

    /// <summary>
    /// Returns whether the game can see the manager's friends. Asks for their permission if necessary.
    /// </summary>
    public async Task<bool> GetFriendsAccess(FriendsNetwork network)
    {
        if (network.CanListFriends)
            return true;
        string message = $"Allow {network.Name} to share your friends list, then come back here.";
        var result = await RunInBrowser(message, network.RequestFriendsAccess);
        return CheckSignIn(result, network);
    }

    /// <summary>
    /// Opens the club of a manager who has signed in. If they have no club, the account is connected to the next one
    /// that they create.
    /// </summary>
    public async Task LogInOrReserve(Network network, string token)
    {
        ApiResponse? refusal = null;
        var answer = await page.Request(
            network.LogInOrReserve(token),
            $"Connecting to {network.Name}",
            refused: response => refusal = response
        );
        if (answer != null)
        {
            Game.Account.SignIn(answer.AuthToken);
            Game.Go(new ToLanding());
        }
        else if (refusal?.Status is ResponseStatus.AccountSaved or ResponseStatus.SignupRequired)
            Game.Go(Game.Account.FirstPage);
        else if (refusal != null)
            Game.Dialogs.ShowToast(refusal);
    }

    /// <summary>Offers to connect the club to an account. The manager can try as often as they want.</summary>
    /// <param name="message">Explains why the manager should connect the club.</param>
    /// <param name="other">The text of an alternative button. Empty if there is none.</param>
    /// <param name="connect">Connects the club. Null to use <see cref="Connect"/>, which needs a club that is on this
    /// server already.</param>
    /// <param name="log">The prefix of the logged events. Empty if nothing is logged.</param>
    /// <returns>True if the club has been connected, false if the manager chose the alternative, null if they chose
    /// neither.</returns>
    public async Task<bool?> OfferToConnect(
        string message,
        string other,
        Func<Network, Task<bool>>? connect = null,
        string log = ""
    )
    {
        var connectClub = connect ?? Connect;
        var popup = page.Show(new ConnectPopup(message, Game.Manager.ClubLogoUrl, Game.Networks.All, other));
        bool? outcome = null;
        string closeEvent = "_CLOSED";
        var triedNetworks = new HashSet<Network>();
        foreach (var (button, network) in popup.ConnectButtons.Zip(Game.Networks.All))
            button.Pressed = () => page.Run(() => TryToConnect(network));
        popup.OtherButton.Pressed = () => CloseWith(isConnected: false);
        popup.CloseButton.Pressed = () =>
        {
            closeEvent = "_CLOSED_USING_CROSS";
            popup.ClosePopup();
        };
        await popup.UntilClosed();
        if (outcome == null)
            Log(closeEvent);
        return outcome;

        async Task TryToConnect(Network network)
        {
            bool isFirstTry = triedNetworks.Add(network);
            if (isFirstTry)
                Log(network is FacebookNetwork ? "_FB_CLICKED" : "_GOOGLE_CLICKED");
            if (await connectClub(network))
                CloseWith(isConnected: true);
        }

        void Log(string action)
        {
            if (log != "")
                Game.Events.LogForNewManager(log + action);
        }

        void CloseWith(bool isConnected)
        {
            outcome = isConnected;
            popup.ClosePopup();
        }
    }

    /// <summary>
    /// Offers to connect an account or to choose a password, so that the manager doesn't lose their club if they lose
    /// this machine.
    /// </summary>
    public async Task SaveProgress()
    {
        const string Message =
            "Connect an account to play with your club on any device. Nothing is ever posted in your name.";
        // null if the manager wants neither to connect an account nor to choose a password
        bool? isConnected = false;
        if (Game.Networks.All.Count > 0)
            isConnected = await OfferToConnect(Message, "Choose a password", log: "SAVE_PROGRESS");
        if (isConnected == true)
        {
            Game.Server.SendAndForget(ApiHelper.UpdateOnboardingStep("NEWSPAPER_PAGE"));
            await page.Show(new NewspaperPopup(Game.Manager)).UntilClosed();
            Game.Go(new ToHome());
        }
        else if (isConnected == false)
            Game.Go(new ToSettings(OpenPasswordTab: true));
    }

    /// <summary>
    /// Asks the manager to sign in, and connects their club to that account. Returns whether this succeeded.
    /// </summary>
    public async Task<bool> Connect(Network network)
    {
        if (await SignIn(network) is not { } token)
            return false;
        while (true)
        {
            ApiResponse? refusal = null;
            var answer = await page.Request(
                network.Connect(token),
                $"Connecting to {network.Name}",
                refused: response => refusal = response
            );
            if (answer != null)
            {
                Game.Dialogs.ShowToast(answer);
                return true;
            }
            bool canTryAgain = refusal != null && await ResolveConflict(network, token, refusal);
            if (!canTryAgain)
                return false;
        }
    }

    /// <summary>
    /// If the account is connected to another club, lets the manager choose between the two clubs. Other refusals are
    /// just shown in a toast.
    /// </summary>
    /// <param name="asker">See <see cref="ServerClient.Send"/>.</param>
    /// <returns>Whether the account can be connected now.</returns>
    public async Task<bool> ResolveConflict(
        Network network,
        string token,
        ApiResponse refusal,
        ApiIdentity? asker = null
    )
    {
        if (refusal.Status != network.TakenStatus)
        {
            Game.Dialogs.ShowToast(refusal);
            return false;
        }
        Game.Events.Log("EXISTING_FB_POPUP_SEEN");
        // an asker is only given while the manager's club is on this machine, and that club can't be exchanged for the
        // other one
        string? choice = await AskWhichClub(refusal.GetErrorMessage(), canSwitch: asker == null);
        if (choice == UseHere)
        {
            Game.Events.Log("EXISTING_FB_POPUP_LINKED");
            var answer = await page.Request(
                network.Disconnect(token),
                $"Disconnecting your {network.Name} account...",
                asker: asker
            );
            return answer != null;
        }
        Game.Events.Log("EXISTING_FB_POPUP_CANCELLED");
        if (choice == GoThere)
            await SwitchClubs(network.LoginRoute(token));
        return false;
    }

    /// <param name="canSwitch">Whether the manager can open the other club instead of this one.</param>
    async Task<string?> AskWhichClub(string conflict, bool canSwitch)
    {
        string question =
            $"{conflict}\n\nAn account can only open one club. If you use it for this one, it won't open the other any more.";
        if (!canSwitch)
            return await Game.Dialogs.Ask("One account, two clubs", question, UseHere, LeaveAll);
        question += " If you open the other one, you'll need a password or another account to get back into this one.";
        return await Game.Dialogs.Ask("One account, two clubs", question, UseHere, GoThere, LeaveAll);
    }

    /// <summary>Logs out of this club, and opens the club that the account is connected to.</summary>
    async Task SwitchClubs(ToLogin route)
    {
        await page.Request(ApiHelper.LogOut(), "Connecting to your old account...", quiet: true);
        Game.Account.DeleteLocalData();
        Game.Go(route);
    }
}
