namespace Vantrel.Game;

/// <summary>What the manager is told in passing.</summary>
public sealed partial class GameManager
{
    const float ToastTime = 4.5f;

    Toast? toast;
    PopUp? active_loading_dialog_instance;

    /// <summary>While one toast is seen, others are dropped.</summary>
    public void showToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: false);

    /// <summary>A toast that the assistant says.</summary>
    public void showBubbleToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: true);

    void ShowToast(string message, float display_time, bool spoken)
    {
        if (toast is not { Destroyed: false }) popup_canvas.Tell(toast = new Toast(message, spoken), display_time);
    }

    /// <summary>Covers the pages until <see cref="hideLoadingDialog"/>; a second call only changes the words.</summary>
    public void showLoadingDialog(string message)
    {
        if (active_loading_dialog_instance is { Open: true, Content: LoadingDialog dialog }) dialog.Message = message;
        else active_loading_dialog_instance = popup_canvas.Show(new LoadingDialog(message), closable: false, dark: false, moves: false);
    }

    public void showLeagueLoadingDialog(string message) => showLoadingDialog(message);

    public void hideLoadingDialog() => active_loading_dialog_instance?.Close();
}
