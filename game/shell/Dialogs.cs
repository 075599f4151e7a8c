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

    Popup? messagePopup;

    /// <summary>Tells why there is no way on, once however many requests are answered so.</summary>
    Question? barrier;

    Toast? toast;
    LoadingDialog? loading;

    /// <summary>Has the manager answer a question: <c>if (!await Game.Dialogs.Confirms("Sell him?", "He will be gone.")) return;</c></summary>
    /// <param name="loses">A yes loses something that he has: then the other answer is the green one.</param>
    /// <returns>False for all but a yes: a tap beside the question loses nothing.</returns>
    public async Task<bool> Confirms(string title, string message, string yes = "Yes", string no = "No", bool loses = false) =>
        await Ask(title, message, loses ? [yes, no] : [no, yes]) == yes;

    /// <param name="answers">The last one is green: it leads on or keeps what the manager has, and never loses anything.</param>
    /// <returns>The answer; null when he closes the question without one.</returns>
    public async Task<string?> Ask(string title, string message, params string[] answers)
    {
        var question = Show(title, message, answers);
        await question.Left();
        return question.Answer;
    }

    Question Show(string title, string message, string[] answers, bool leftAligned = false, string? again = null) =>
        // a stray tap would cut a new manager's tutorial short
        game.Show(new Question(title, message, leftAligned, answers) { Steady = !game.Manager.HasCompletedTutorial, Again = again });

    /// <summary>Asks whoever has pressed the back key at home. If he presses it once more, he means it.</summary>
    internal async Task<bool> ConfirmsQuitting()
    {
        const string Yes = "Yes";
        var question = Show("Exit Vantrel?", "Are you sure you want to exit?", [Yes, "Cancel"], again: Yes);
        await question.Left();
        return question.Answer == Yes;
    }

    /// <summary>Tells something that he has to close.</summary>
    public Popup Tell(string title, string message, string label = "Close") => Show(title, message, [label]);

    public void ShowDropdownPopover(string title, IEnumerable<DataModel> options, bool dismissAllowed, Action<int> callback, int highlightedItemIndex = -1) =>
        ShowDropdownPopover(title, options.Select(option => option.ToString()), dismissAllowed, callback, highlightedItemIndex);

    /// <summary>Has the manager choose one of many; the callback gets its number.</summary>
    public void ShowDropdownPopover(string title, IEnumerable<string> options, bool dismissAllowed, Action<int> callback, int highlightedItemIndex = -1)
    {
        var choice = game.Show(new Choice(title, [.. options], highlightedItemIndex, callback));
        if (!dismissAllowed) choice.Dismissed = null;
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
    public Popup ShowMessagePopup()
    {
        if (messagePopup is { Destroyed: false }) return messagePopup;
        game.Events.Log("NO_INTERNET_POPUP_SEEN");
        string? known = game.Device.Serve() is { IsCompletedSuccessfully: true } served ? served.Result : null;
        messagePopup = Tell("No connection", known ?? (NetworkInterface.GetIsNetworkAvailable() ? ServerGone : NotConnected), "Retry");
        game.Run(async () =>
        {
            await messagePopup.Left();
            game.Events.Log("NO_INTERNET_POPUP_RETRY_CLICKED");
        });
        return messagePopup;
    }

    /// <summary>One toast is seen at a time: the latest.</summary>
    public void ShowToast(string message, float displayTime = ToastTime) => ShowToast(message, displayTime, spoken: false);

    /// <summary>A toast that the assistant says.</summary>
    public void ShowBubbleToast(string message, float displayTime = ToastTime) => ShowToast(message, displayTime, spoken: true);

    void ShowToast(string message, float displayTime, bool spoken)
    {
        if (toast is { Destroyed: false })
        {
            if (toast.Message == message) return;
            toast.Destroy();
        }
        toast = new(message, displayTime, spoken) { Shift = new(0, game.Frame is { } frame ? frame.Head + Space.Medium : Scores) };
        game.PopupCanvas.Add(toast);
    }

    public void HideToast() => toast?.Destroy();

    /// <summary>Covers the pages until <see cref="HideLoadingDialog"/>; a second call only changes the words.</summary>
    public void ShowLoadingDialog(string message)
    {
        if (loading is { Destroyed: false }) loading.Message = message;
        else loading = game.PopupCanvas.Add(new LoadingDialog(message));
    }

    public void HideLoadingDialog() => loading?.Destroy();

    /// <summary>Points at what is to be pressed next. There is one hand: it leaves what it pointed at before.</summary>
    /// <param name="afterDismissCallback">Called when the manager has pressed it.</param>
    /// <param name="to">Where it is to be dragged, rather than pressed.</param>
    public void AddHandPointer(Node target, Direction arrowPointDirection, Action? afterDismissCallback = null, Node? to = null)
    {
        RemoveHandPointer();
        game.PopupCanvas.Add(new HandPointer(target, arrowPointDirection, afterDismissCallback, to));
    }

    /// <summary>Points at something, if it hasn't been pointed at yet.</summary>
    /// <param name="then">Called when the manager has pressed it.</param>
    public bool Point<T>(Gesture<T> gesture, T about, Action? then = null)
    {
        if (!game.Told.IsNew(gesture.Told)) return false;
        AddHandPointer(gesture.Target(about), gesture.Direction, then);
        return true;
    }

    public void RemoveHandPointer() => Hand?.Destroy();

    /// <summary>The hand points at something, which may be covered, and waits for the manager to press it.</summary>
    public bool IsPointing => Hand != null;

    HandPointer? Hand => game.PopupCanvas.Children.OfType<HandPointer>().FirstOrDefault();

    /// <summary>The assistant says something.</summary>
    /// <param name="actionableButtonLabel">Without a button, a tap anywhere goes on.</param>
    public void ShowTutorialVessi(string message, string actionableButtonLabel = "", Action? onButtonClick = null, Mood vessiMood = Mood.Normal) =>
        game.Show(new AdvicePopup(message, vessiMood, actionableButtonLabel, onButtonClick));

    /// <summary>She says something that she hasn't said yet.</summary>
    /// <param name="then">Called when the manager has read it.</param>
    public bool Advise(Advice advice, Action? then = null)
    {
        if (!game.Told.IsNew(advice.Told)) return false;
        ShowTutorialVessi(advice.Message, advice.Button, () =>
        {
            if (advice.Log != "") game.Events.LogNewUser(advice.Log);
            then?.Invoke();
        }, advice.Mood);
        return true;
    }

    /// <summary>Asks before something is lost by leaving.</summary>
    internal async Task<bool> ConfirmsLeaving(string heading, string text)
    {
        bool leaves = await Confirms(heading, text, loses: true);
        game.Events.LogNewUser($"CONFIRMATION_DIALOG_{(leaves ? "POSITIVE" : "NEGATIVE")}_CLICKED");
        return leaves;
    }

    /// <summary>The server doesn't speak with a game of this age. Whoever runs it may have a newer one on his website.</summary>
    public void ShowUpdateRequired()
    {
        string website = game.Server.LinkTo(website => website);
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
        if (barrier is { Destroyed: false }) return;
        var question = barrier = Show(title, message, [.. ways.Select(way => way.Label)]);
        question.Dismissed = null;
        game.Run(async () =>
        {
            await question.Left();
            // it is still on its way out, and may be needed again at once
            barrier = null;
            ways.FirstOrDefault(way => way.Label == question.Answer).Go?.Invoke();
        });
    }
}
