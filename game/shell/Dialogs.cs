using System.Net.NetworkInformation;

namespace Vantrel.Game;

/// <summary>Shows questions, messages and toasts above the pages.</summary>
public sealed class Dialogs(GameManager game)
{
    const string ServerUnreachable = "The game server can't be reached. Please try again in a moment.";
    const string NotConnected = "Looks like you're not connected to the internet! Check your connection and try again.";
    const float MessageSeconds = 7;
    const float ToastSeconds = 4.5f;

    /// <summary>
    /// The height that the scores take up at the top of a match. Toasts appear below them, where they hide nothing
    /// important.
    /// </summary>
    const float ScoresHeight = 270;

    QuestionPopup? connectionLost;

    /// <summary>
    /// The open question that blocks the game until it is answered, for example because an update is required. Only one
    /// is shown, even if several requests trigger it.
    /// </summary>
    QuestionPopup? blockingQuestion;

    Toast? toast;
    LoadingDialog? loading;

    /// <summary>
    /// Asks for confirmation: <c>if (!await Game.Dialogs.Confirm("Sell the player?", "You can't undo this."))
    /// return;</c>
    /// </summary>
    /// <param name="loses">Whether the manager loses something by answering yes. If so, the button for no is the green
    /// one.</param>
    /// <returns>True only if the manager answers yes. Closing the question in any other way means no.</returns>
    public async Task<bool> Confirm(
        string title,
        string message,
        string yes = "Yes",
        string no = "No",
        bool loses = false
    )
    {
        string[] answers = loses ? [yes, no] : [no, yes];
        return await Ask(title, message, answers) == yes;
    }

    /// <summary>
    /// Asks a question. If the calling routine ends early, the question closes, because nothing could handle the
    /// answer.
    /// </summary>
    /// <param name="answers">The labels of the buttons. The last button is green, so it should never make the manager
    /// lose anything.</param>
    /// <returns>The chosen label. Null if the question is closed without an answer, or if the same question is already
    /// open for another caller.</returns>
    public async Task<string?> Ask(string title, string message, params string[] answers)
    {
        if (game.PopupLayer.Children.OfType<QuestionPopup>().Any(open => open.IsSameAs(title, message)))
            return null;
        var question = Show(title, message, answers);
        try
        {
            await question.UntilClosed();
        }
        finally
        {
            question.ClosePopup();
        }
        return question.Answer;
    }

    QuestionPopup Show(
        string title,
        string message,
        string[] answers,
        bool leftAligned = false,
        string? backKeyAnswer = null
    ) =>
        // a new manager must not cut the tutorial short by tapping outside a question
        game.Show(
            new QuestionPopup(title, message, leftAligned, answers)
            {
                IgnoresOutsideTaps = !game.Manager.HasCompletedTutorial,
                BackKeyAnswer = backKeyAnswer,
            }
        );

    /// <summary>
    /// Asks whether to quit, after the back key was pressed on the home page. Pressing the key again means yes.
    /// </summary>
    internal async Task<bool> ConfirmQuitting()
    {
        const string Yes = "Yes";
        var question = Show(
            "Exit Vantrel?",
            "Are you sure you want to exit? Press Escape again to confirm.",
            [Yes, "Cancel"],
            backKeyAnswer: Yes
        );
        await question.UntilClosed();
        return question.Answer == Yes;
    }

    /// <summary>Shows a message that the manager has to close.</summary>
    public Popup ShowMessage(string title, string message, string label = "Close") => Show(title, message, [label]);

    /// <summary>Lets the manager choose one of many options.</summary>
    /// <param name="current">The option that is currently selected.</param>
    /// <param name="name">Returns the text for an option. By default, it is the option's <c>ToString</c>.</param>
    public void Choose<T>(
        string title,
        IEnumerable<T> options,
        Action<T> chosen,
        T? current = default,
        Func<T, string>? name = null
    )
    {
        T[] all = [.. options];
        string[] names = [.. all.Select(name ?? (option => $"{option}"))];
        int selectedIndex = Array.IndexOf(all, current);
        game.Show(new ChoicePopup(title, names, selectedIndex, index => chosen(all[index])));
    }

    public void ShowHelp(string helpMessage) => ShowLongMessage(helpMessage, "Help");

    public Popup ShowLongMessage(string description, string header = "") =>
        Show(header, description, ["Close"], leftAligned: true);

    /// <summary>
    /// Shows a message that closes automatically after a few seconds, if the manager doesn't close it first.
    /// </summary>
    public void ShowTimedMessage(string header, string message)
    {
        var popup = ShowMessage(header, message);
        popup.Run(async () =>
        {
            await game.Screen!.Time.RealSeconds(MessageSeconds);
            popup.ClosePopup();
        });
    }

    /// <summary>
    /// Tells the manager that the server can't be reached. Only one message is shown, however many requests fail. The
    /// page stays open, so that the manager can try again.
    /// </summary>
    /// <param name="label">The label of the button. Only a page that retries automatically may promise to
    /// retry.</param>
    public Popup ShowConnectionLost(string label = "OK")
    {
        if (connectionLost != null)
            return connectionLost;
        game.Events.Log("NO_INTERNET_POPUP_SEEN");
        var question = Show("No connection", ExplainConnectionLoss(), [label]);
        connectionLost = question;
        game.Run(async () =>
        {
            await question.UntilClosed();
            // allow the question to be shown again while this one is still fading out
            connectionLost = null;
            if (question.Answer != null)
                game.Events.Log("NO_INTERNET_POPUP_RETRY_CLICKED");
        });
        return question;
    }

    string ExplainConnectionLoss()
    {
        if (game.Server.UnreachableReason is { } reason)
            return reason;
        // a server on this machine can be reached without a network
        bool isServerHere =
            Uri.TryCreate(game.Device.Identity.GameServer, UriKind.Absolute, out var server) && server.IsLoopback;
        return isServerHere || NetworkInterface.GetIsNetworkAvailable() ? ServerUnreachable : NotConnected;
    }

    /// <summary>Shows a short message for a few seconds, replacing any earlier one.</summary>
    public void ShowToast(string message, float displayTime = ToastSeconds) =>
        ShowToast(message, displayTime, spoken: false);

    /// <summary>Shows the message in the server's response, if there is one.</summary>
    public void ShowToast(ApiResponse answer)
    {
        if (answer.GetErrorMessage() is { Length: > 0 } message)
            ShowToast(message);
    }

    /// <summary>Shows a toast as if the assistant were saying it.</summary>
    public void ShowAssistantToast(string message, float displayTime = ToastSeconds) =>
        ShowToast(message, displayTime, spoken: true);

    void ShowToast(string message, float displayTime, bool spoken)
    {
        if (toast is { IsDestroyed: false } && toast.Message == message)
        {
            toast.ShowFor(displayTime);
            return;
        }
        HideToast();
        float top = game.Frame == null ? ScoresHeight : Space.Small;
        if (game.PopupLayer.FindDeep<UrgentBanner>() is { } banner)
            top = Math.Max(top, banner.Y + banner.H + Space.Small);
        toast = new(message, displayTime, spoken) { Shift = new(0, top) };
        game.PopupLayer.Add(toast);
    }

    /// <summary>Brings the toast above popups that have opened after it.</summary>
    internal void BringToastToFront() => toast?.ChildIndex = game.PopupLayer.Children.Count - 1;

    public bool ShowsToast => toast is { IsDestroyed: false };

    public void HideToast() => toast?.Destroy();

    /// <summary>
    /// Hides the toast when the manager goes on to another page or popup, unless it has only just appeared and can't
    /// have been read.
    /// </summary>
    internal void HideReadToast()
    {
        if (toast is { IgnoresInput: false })
            HideToast();
    }

    /// <summary>
    /// Covers the pages until <see cref="HideLoadingDialog"/> is called. A second call only changes the text.
    /// </summary>
    public void ShowLoadingDialog(string message)
    {
        if (loading is { IsDestroyed: false })
            loading.Message = message;
        else
            loading = game.PopupLayer.Add(new LoadingDialog(message));
    }

    public void HideLoadingDialog() => loading?.Destroy();

    /// <summary>Covers the pages until the work is done or has failed.</summary>
    internal async Task<T> ShowWhileLoading<T>(string message, Task<T> work)
    {
        ShowLoadingDialog(message);
        try
        {
            return await game.Screen!.WaitFor(work);
        }
        finally
        {
            HideLoadingDialog();
        }
    }

    /// <summary>Asks for confirmation before the manager loses something by leaving.</summary>
    internal async Task<bool> ConfirmLeaving(string heading, string text)
    {
        bool leaves = await Confirm(heading, text, loses: true);
        game.Events.LogForNewManager($"CONFIRMATION_DIALOG_{(leaves ? "POSITIVE" : "NEGATIVE")}_CLICKED");
        return leaves;
    }

    /// <summary>
    /// Makes a popup ask for confirmation if the manager closes it, or quits the game, with unsaved changes.
    /// </summary>
    /// <param name="text">Says when the changes take effect, such as "They only count when you send them."</param>
    /// <param name="read">Returns all settings in the popup as text. There are changes if the text is different when
    /// the popup closes.</param>
    internal void ConfirmDiscarding(PopupView popup, string text, Func<string> read)
    {
        string before = read();
        popup.ConfirmQuitting = async () =>
            read() == before || await ConfirmLeaving("Discard your changes?", $"{text} Are you sure?");
        popup.NavigatedAway = popup.ClosePopup;
        popup.CloseButton.Pressed = popup.Dismiss;
        popup.Dismissed = () =>
            popup.Run(async () =>
            {
                if (await popup.ConfirmQuitting())
                    popup.ClosePopup();
            });
    }

    /// <summary>
    /// Tells the manager that the server needs a newer version of the game. If the server has a website, a button opens
    /// it to get the update.
    /// </summary>
    public void ShowUpdateRequired()
    {
        string website = game.Server.Website;
        List<(string Label, Action Action)> answers = [("Quit", game.Device.Quit)];
        if (website != "")
            answers.Add(("Update", Update));
        ShowBlockingQuestion("Update needed", "The game server needs a newer version of Vantrel.", [.. answers]);

        void Update()
        {
            game.Server.OpenLink(website);
            ShowUpdateRequired();
        }
    }

    /// <summary>
    /// Tells the manager that the server is under maintenance. The button leads to the landing page, which tries to
    /// connect again.
    /// </summary>
    public void ShowUnderMaintenance(string message) =>
        ShowBlockingQuestion("Back soon", message, ("Try again", () => game.Go(new ToLanding())));

    void ShowBlockingQuestion(string title, string message, params (string Label, Action Action)[] answers)
    {
        if (blockingQuestion != null)
            return;
        var question = Show(title, message, [.. answers.Select(answer => answer.Label)]);
        blockingQuestion = question;
        question.Dismissed = null;
        game.Run(async () =>
        {
            await question.UntilClosed();
            blockingQuestion = null;
            var chosen = answers.FirstOrDefault(answer => answer.Label == question.Answer);
            chosen.Action?.Invoke();
        });
    }
}
