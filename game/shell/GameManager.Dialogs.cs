namespace Vantrel.Game;

/// <summary>What all pages ask and tell the manager with.</summary>
public sealed partial class GameManager
{
    public void showToast(string message, float display_time = 4.5f) => device.Log(message);

    public void showLoadingDialog(string message) { }

    public void hideLoadingDialog() { }
}
