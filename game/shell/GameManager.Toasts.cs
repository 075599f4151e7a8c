namespace Vantrel.Game;

/// <summary>What the manager is told in passing.</summary>
public sealed partial class GameManager
{
    const float ToastTime = 4.5f;

    Toast? toast;
    LoadingDialog? active_loading_dialog_instance;

    /// <summary>While one toast is seen, others are dropped.</summary>
    public void showToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: false);

    /// <summary>A toast that the assistant says.</summary>
    public void showBubbleToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: true);

    void ShowToast(string message, float display_time, bool spoken)
    {
        if (toast is not { Destroyed: false }) toast = popup_canvas.Add(new Toast(message, display_time, spoken));
    }

    /// <summary>Covers the pages until <see cref="hideLoadingDialog"/>; a second call only changes the words.</summary>
    public void showLoadingDialog(string message)
    {
        if (active_loading_dialog_instance is { Destroyed: false }) active_loading_dialog_instance.Message = message;
        else active_loading_dialog_instance = popup_canvas.Add(new LoadingDialog(message));
    }

    public void showLeagueLoadingDialog(string message) => showLoadingDialog(message);

    public void hideLoadingDialog() => active_loading_dialog_instance?.Destroy();
}
