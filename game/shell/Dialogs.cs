using System.Net.NetworkInformation;

namespace Vantrel.Game;

/// <summary>What comes above the pages: all that the manager is asked, told and shown there.</summary>
public sealed class Dialogs(GameManager game)
{
    const string ServerGone = "The game server can't be reached. Please try again in a moment.";
    const string NotConnected = "Looks like you're not connected to the internet! Check your connection & try again.";
    const float TimeToRead = 7, ShortestToast = 2, LongestToast = 6, TimeOfALetter = .08f;

    /// <summary>Where a match has its scores: below them a toast hides nothing that matters.</summary>
    const float Scores = 270;

    Question? messagePopup;
    Toast? toast;
    LoadingDialog? activeLoadingDialogInstance;
    HandPointer? hand;

    /// <summary>A question with two answers, or with one when the negative label is empty.</summary>
    /// <param name="clickingOutsideCallback">What a tap beside the dialog and the back key answer: "negative", "positive" or nothing.</param>
    public Popup ShowConfirmationDialog(
        string title, string message, string positiveLabel, string negativeLabel, Action? positiveCallback, Action? negativeCallback,
        bool contentLeftAligned = false, string clickingOutsideCallback = "negative") =>
        Ask(title, message, contentLeftAligned, Outside(clickingOutsideCallback, positiveCallback, negativeCallback),
            new(negativeLabel, negativeCallback), new(positiveLabel, positiveCallback, ButtonKind.Primary));

    public void ShowThreeWayConfirmationDialog(
        string title, string message, string positiveLabel, string negativeLabel, string thirdLabel,
        Action? positiveCallback, Action? negativeCallback, Action? thirdWayCallback,
        bool contentLeftAligned = false, string clickingOutsideCallback = "negative") =>
        Ask(title, message, contentLeftAligned, Outside(clickingOutsideCallback, positiveCallback, negativeCallback),
            new(positiveLabel, positiveCallback, ButtonKind.Primary), new(thirdLabel, thirdWayCallback),
            new(negativeLabel, negativeCallback));

    public void ShowWarningDialog(
        string title, string message, string label, Action? callback, bool contentLeftAligned = false, string clickingOutsideCallback = "positive") =>
        Ask(title, message, contentLeftAligned, Outside(clickingOutsideCallback, callback, null), new Answer(label, callback, ButtonKind.Primary));

    static Action? Outside(string choice, Action? positive, Action? negative) =>
        choice switch { "positive" => positive, "negative" => negative, _ => null };

    /// <param name="otherwise">What is done when the manager closes the dialog without a button.</param>
    internal Question Ask(string title, string message, bool leftAligned, Action? otherwise, params Answer[] answers)
    {
        // a stray tap would cut a new manager's tutorial short
        var question = new Question(title, message, leftAligned, answers) { Steady = game.CurrentUserData is not { HasCompletedTutorial: true } };
        question.Dismissed = () => question.Choose(otherwise);
        return game.Show(question);
    }

    public void ShowDropdownPopover(string title, IEnumerable<DataModel> options, bool dismissAllowed, Action<int> callback, int highlightedItemIndex = -1) =>
        ShowDropdownPopover(title, options.Select(option => option.ToString()), dismissAllowed, callback, highlightedItemIndex);

    /// <summary>Has the manager choose one of many; the callback gets its number.</summary>
    public void ShowDropdownPopover(string title, IEnumerable<string> options, bool dismissAllowed, Action<int> callback, int highlightedItemIndex = -1)
    {
        var choice = game.Show(new Choice(title, [.. options], highlightedItemIndex, callback));
        if (!dismissAllowed) choice.Dismissed = null;
    }

    public void ShowHelpPopup(string helpMessage) => ShowScrollableDescriptionPopup(helpMessage, "Help");

    public void ShowScrollableDescriptionPopup(string description, string header = "") =>
        Ask(header, description, leftAligned: true, null, new Answer("Close", null, ButtonKind.Primary));

    /// <summary>Tells that something is still locked, and what unlocks it.</summary>
    public void ShowLockedPopup(string header, string msg) => Tell(header, msg, "Close");

    /// <summary>A message that goes by itself, if the manager doesn't close it first.</summary>
    public void ShowToastWithHeader(string header, string message)
    {
        var popup = Tell(header, message, "Close");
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
        return messagePopup = Tell(
            "No connection", known ?? (NetworkInterface.GetIsNetworkAvailable() ? ServerGone : NotConnected), "Retry",
            () => game.Events.Log("NO_INTERNET_POPUP_RETRY_CLICKED"));
    }

    internal Question Tell(string title, string message, string label, Action? then = null) =>
        Ask(title, message, false, then, new Answer(label, then, ButtonKind.Primary));

    /// <summary>While one toast is seen, others are dropped.</summary>
    /// <param name="displayTime">0: as long as it takes to read it.</param>
    public void ShowToast(string message, float displayTime = 0) => ShowToast(message, displayTime, spoken: false);

    /// <summary>A toast that the assistant says.</summary>
    public void ShowBubbleToast(string message, float displayTime = 0) => ShowToast(message, displayTime, spoken: true);

    void ShowToast(string message, float displayTime, bool spoken)
    {
        if (toast is { Destroyed: false }) return;
        toast = new(message, displayTime > 0 ? displayTime : Math.Clamp(TimeOfALetter * message.Length, ShortestToast, LongestToast), spoken);
        if (game.Frame == null) toast.Shift = new(0, Scores);
        game.PopupCanvas.Add(toast);
    }

    /// <summary>Covers the pages until <see cref="HideLoadingDialog"/>; a second call only changes the words.</summary>
    public void ShowLoadingDialog(string message)
    {
        if (activeLoadingDialogInstance is { Destroyed: false }) activeLoadingDialogInstance.Message = message;
        else activeLoadingDialogInstance = game.PopupCanvas.Add(new LoadingDialog(message));
    }

    public void ShowLeagueLoadingDialog(string message) => ShowLoadingDialog(message);

    public void HideLoadingDialog() => activeLoadingDialogInstance?.Destroy();

    /// <summary>Points at what is to be pressed next. There is one hand: it leaves what it pointed at before.</summary>
    /// <param name="afterDismissCallback">Called when the manager has pressed it.</param>
    public void AddHandPointer(Node target, Direction arrowPointDirection, Action? afterDismissCallback = null)
    {
        CheckAndDestroyHandPointer();
        hand = game.PopupCanvas.Add(new HandPointer(target, arrowPointDirection, afterDismissCallback));
    }

    /// <summary>Points at something, if it hasn't been pointed at yet.</summary>
    /// <param name="then">Called when the manager has pressed it.</param>
    public bool Point<T>(Gesture<T> gesture, T about, Action? then = null)
    {
        if (!game.Told.IsNew(gesture.Told)) return false;
        AddHandPointer(gesture.Target(about), gesture.Direction, then);
        return true;
    }

    public void CheckAndDestroyHandPointer() => hand?.Destroy();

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

    /// <summary>Asks before something is lost. A tap beside the question loses nothing.</summary>
    internal Popup AskToLeave(string heading, string text, Action leave) => ShowConfirmationDialog(
        heading, text, "No", "Yes",
        () => game.Events.LogNewUser("CONFIRMATION_DIALOG_NEGATIVE_CLICKED"),
        () =>
        {
            game.Events.LogNewUser("CONFIRMATION_DIALOG_POSITIVE_CLICKED");
            leave();
        },
        clickingOutsideCallback: "positive");

    /// <summary>The server doesn't speak with a game of this age: there is no way on.</summary>
    public void ShowUpdateRequired() =>
        Ask(
            "Update needed", "The game server needs a newer version of Vantrel than this one.", leftAligned: false, null,
            new Answer("Quit", game.Device.Quit, ButtonKind.Primary))
            .Dismissed = null;

    /// <summary>The way on is the way in: the server may be back.</summary>
    public void ShowUnderMaintenance(string message) => Tell("Back soon", message, "Try again", () => game.Go(new ToLanding()));
}
