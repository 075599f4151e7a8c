namespace Vantrel.Stage;

/// <summary>A clipboard inside the program, used by tests. A window replaces it with the system's clipboard.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
