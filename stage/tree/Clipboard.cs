namespace Vantrel.Stage;

/// <summary>Text that programs hand to one another.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
