namespace Vantrel.Stage;

/// <summary>A clipboard within the program, which tests use. A window replaces it with the system's.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
