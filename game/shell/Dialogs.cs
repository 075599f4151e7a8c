using System.Net.NetworkInformation;

namespace Vantrel.Game;

/// <summary>What comes above the pages: all that the manager is asked, told and shown there.</summary>
public sealed class Dialogs(GameManager game)
{
    const string ServerGone = "The game server can't be reached. Please try again in a moment.";
    const string NotConnected = "Looks like you're not connected to the internet! Check your connection & try again.";
    const float TimeToRead = 7, ToastTime = 4.5f;

    /// <summary>Where a match has its scores: below them a toast hides nothing that matters.</summary>
    const float Scores = 270;

    Question? messagePopup;

    /// <summary>Tells why there is no way on, once however many requests are answered so.</summary>
    Question? barrier;

    Toast? toast;
    LoadingDialog? loading;

    /// <summary>Has the manager answer a question: <c>if (!await Game.Dialogs.Confirms("Sell him?", "He will be gone.")) return;</c></summary>
    /// <param name="loses">A yes loses something that he has: then the other answer is the green one.</param>
    /// <returns>False for all but a yes: a tap beside the question loses nothing.</returns>
    public async Task<bool> Confirms(string title, string message, string yes = "Yes", string no = "No", bool loses = false) =>
        await Ask(title, message, loses ? [yes, no] : [no, yes]) == yes;

    /// <summary>The question goes with the routine that asks it: nobody would hear the answer.</summary>
    /// <param name="answers">The last one is green: it leads on or keeps what the manager has, and never loses anything.</param>
    /// <returns>The answer; null when he closes the question without one, and when he has the same before him already: whoever asked first hears him.</returns>
    public async Task<string?> Ask(string title, string message, params string[] answers)
    {
        if (game.PopupCanvas.Children.OfType<Question>().Any(open => open.Asks(title, message))) return null;
        var question = Show(title, message, answers);
        try
        {
            await question.Left();
        }
        finally
        {
            question.Leave();
        }
        return question.Answer;
    }

    Question Show(string title, string message, string[] answers, bool leftAligned = false, string? again = null) =>
        // a stray tap would cut a new manager's tutorial short
        game.Show(new Question(title, message, leftAligned, answers) { Steady = !game.Manager.HasCompletedTutorial, Again = again });

    /// <summary>Asks whoever has pressed the back key at home. If he presses it once more, he means it.</summary>
    internal async Task<bool> ConfirmsQuitting()
    {
        const string Yes = "Yes";
        var question = Show("Exit Vantrel?", "Are you sure you want to exit? Escape once more means yes.", [Yes, "Cancel"], again: Yes);
        await question.Left();
        return question.Answer == Yes;
    }

    /// <summary>Tells something that he has to close.</summary>
    public Popup Tell(string title, string message, string label = "Close") => Show(title, message, [label]);

    /// <summary>Has the manager choose one of many.</summary>
    /// <param name="current">The one that holds now.</param>
    /// <param name="name">How he reads them, where they don't say it themselves.</param>
    public void Choose<T>(string title, IEnumerable<T> options, Action<T> chosen, T? current = default, Func<T, string>? name = null)
    {
        T[] all = [.. options];
        game.Show(new Choice(title, [.. all.Select(name ?? (option => $"{option}"))], Array.IndexOf(all, current), number => chosen(all[number])));
    }

    public void ShowHelpPopup(string helpMessage) => ShowScrollableDescriptionPopup(helpMessage, "Help");

    public Popup ShowScrollableDescriptionPopup(string description, string header = "") =>
        Show(header, description, ["Close"], leftAligned: true);

    /// <summary>A message that goes by itself, if the manager doesn't close it first.</summary>
    public void ShowToastWithHeader(string header, string message)
    {
        var popup = Tell(header, message);
        popup.Run(async () =>
        {
            await game.Screen!.Time.RealSeconds(TimeToRead);
            popup.Leave();
        });
    }

    /// <summary>Tells that the server can't be reached, once however many requests fail. The page stays as it is, and the manager tries again there.</summary>
    /// <param name="label">Only a page that tries again by itself promises it.</param>
    public Popup ShowMessagePopup(string label = "OK")
    {
        if (messagePopup != null) return messagePopup;
        game.Events.Log("NO_INTERNET_POPUP_SEEN");
        string words = game.Server.Trouble ?? (NetworkInterface.GetIsNetworkAvailable() ? ServerGone : NotConnected);
        var question = messagePopup = Show("No connection", words, [label]);
        game.Run(async () =>
        {
            await question.Left();
            // it is still on its way out, and may be needed again at once
            messagePopup = null;
            if (question.Answer != null) game.Events.Log("NO_INTERNET_POPUP_RETRY_CLICKED");
        });
        return question;
    }

    /// <summary>One toast is seen at a time: the latest.</summary>
    public void ShowToast(string message, float displayTime = ToastTime) => ShowToast(message, displayTime, spoken: false);

    /// <summary>Tells what the server has said to something, if it has said anything.</summary>
    public void ShowToast(ResponseDataModel answer)
    {
        if (answer.GetErrorMessage() is { Length: > 0 } words) ShowToast(words);
    }

    /// <summary>A toast that the assistant says.</summary>
    public void ShowBubbleToast(string message, float displayTime = ToastTime) => ShowToast(message, displayTime, spoken: true);

    void ShowToast(string message, float displayTime, bool spoken)
    {
        if (toast is { Destroyed: false })
        {
            if (toast.Message == message)
            {
                toast.Stay(displayTime);
                return;
            }
            toast.Destroy();
        }
        float top = game.Frame == null ? Scores : Space.Small;
        if (game.PopupCanvas.FindDeep<UrgentBanner>() is { } banner) top = Math.Max(top, banner.Y + banner.H + Space.Small);
        toast = new(message, displayTime, spoken) { Shift = new(0, top) };
        game.PopupCanvas.Add(toast);
    }

    /// <summary>Brings it above what has opened since.</summary>
    internal void RaiseToast() => toast?.Order = game.PopupCanvas.Children.Count - 1;

    public bool ShowsToast => toast is { Destroyed: false };

    public void HideToast() => toast?.Destroy();

    /// <summary>Whoever goes on to another page or popup has read it, unless it has only just come.</summary>
    internal void LeaveToast()
    {
        if (toast is { Untouchable: false }) HideToast();
    }

    /// <summary>Covers the pages until <see cref="HideLoadingDialog"/>; a second call only changes the words.</summary>
    public void ShowLoadingDialog(string message)
    {
        if (loading is { Destroyed: false }) loading.Message = message;
        else loading = game.PopupCanvas.Add(new LoadingDialog(message));
    }

    public void HideLoadingDialog() => loading?.Destroy();

    /// <summary>Covers the pages until some work is done, or has failed.</summary>
    internal async Task<T> WhileLoading<T>(string message, Task<T> work)
    {
        ShowLoadingDialog(message);
        try
        {
            return await game.Screen!.Result(work);
        }
        finally
        {
            HideLoadingDialog();
        }
    }

    /// <summary>Asks before something is lost by leaving.</summary>
    internal async Task<bool> ConfirmsLeaving(string heading, string text)
    {
        bool leaves = await Confirms(heading, text, loses: true);
        game.Events.LogNewUser($"CONFIRMATION_DIALOG_{(leaves ? "POSITIVE" : "NEGATIVE")}_CLICKED");
        return leaves;
    }

    /// <summary>Whoever has changed something in a popup is asked before he closes it, or the game.</summary>
    /// <param name="text">When his changes would count.</param>
    /// <param name="read">All that can be set there, as text.</param>
    internal void Guard(PopupView popup, string text, Func<string> read)
    {
        string before = read();
        popup.MayQuit = async () => read() == before || await ConfirmsLeaving("Forget your changes?", $"{text} Are you sure?");
        (popup.LedAway, popup.CloseButton.Pressed) = (popup.Leave, popup.Dismiss);
        popup.Dismissed = () => popup.Run(async () =>
        {
            if (await popup.MayQuit()) popup.Leave();
        });
    }

    /// <summary>The server doesn't speak with a game of this age. Whoever runs it may have a newer one on his website.</summary>
    public void ShowUpdateRequired()
    {
        string website = game.Server.Website;
        List<(string, Action)> ways = [("Quit", game.Device.Quit)];
        if (website != "") ways.Add(("Update", Update));
        Bar("Update needed", "The game server needs a newer version of Vantrel than this one.", [.. ways]);

        void Update()
        {
            game.Server.OpenLink(website);
            ShowUpdateRequired();
        }
    }

    /// <summary>The way on is the way in: the server may be back.</summary>
    public void ShowUnderMaintenance(string message) => Bar("Back soon", message, ("Try again", () => game.Go(new ToLanding())));

    void Bar(string title, string message, params (string Label, Action Go)[] ways)
    {
        if (barrier != null) return;
        var question = barrier = Show(title, message, [.. ways.Select(way => way.Label)]);
        question.Dismissed = null;
        game.Run(async () =>
        {
            await question.Left();
            barrier = null;
            ways.FirstOrDefault(way => way.Label == question.Answer).Go?.Invoke();
        });
    }
}
