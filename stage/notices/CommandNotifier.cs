using System.ComponentModel;
using System.Diagnostics;

namespace Vantrel.Stage;

/// <summary>
/// Shows notices with a command-line program of Windows or macOS. The title and the message are passed separately from
/// the script, and never become part of it.
/// </summary>
sealed class CommandNotifier : DesktopNotifier
{
    const string WindowsScript = """
        $kind = [Windows.UI.Notifications.ToastNotificationManager, Windows.UI.Notifications, ContentType = WindowsRuntime]
        $notice = $kind::GetTemplateContent([Windows.UI.Notifications.ToastTemplateType]::ToastText02)
        $words = $notice.GetElementsByTagName('text')
        $null = $words.Item(0).AppendChild($notice.CreateTextNode($env:NOTICE_TITLE))
        $null = $words.Item(1).AppendChild($notice.CreateTextNode($env:NOTICE_TEXT))
        $shower = '{1AC14E77-02E7-4E5D-B744-2EB1AE5198B7}\WindowsPowerShell\v1.0\powershell.exe'
        $kind::CreateToastNotifier($shower).Show([Windows.UI.Notifications.ToastNotification]::new($notice))
        """;

    const string MacScript = """
        on run argv
            display notification (item 2 of argv) with title (item 1 of argv)
        end run
        """;

    /// <param name="pressed">Never called, because the commands end at once and don't report clicks.</param>
    public override void Show(string title, string text, Action pressed)
    {
        var command = OperatingSystem.IsWindows()
            ? CreateWindowsCommand(title, text)
            : new("osascript", ["-e", MacScript, title, text]);
        command.UseShellExecute = false;
        command.CreateNoWindow = true;
        try
        {
            Process.Start(command)?.Dispose();
        }
        catch (Win32Exception)
        {
            // the program isn't installed
        }
    }

    static ProcessStartInfo CreateWindowsCommand(string title, string text) =>
        new("powershell", ["-NoProfile", "-NonInteractive", "-Command", WindowsScript])
        {
            Environment = { ["NOTICE_TITLE"] = title, ["NOTICE_TEXT"] = text },
        };
}
