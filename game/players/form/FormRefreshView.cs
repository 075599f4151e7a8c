namespace Vantrel.Game;

/// <summary>Explains what a refresh of the squad's form does, and shows how many are left.</summary>
public sealed class FormRefreshView : LoadedPopup
{
    readonly Paragraph words = new("", Letter.Body) { Align = .5f }, limit = new("", Letter.Note) { Align = .5f };

    public FormRefreshView() : base("Form Refresh") => Low = true;

    public Button Act { get; } = new("") { Icon = Icon.Autorenew, Name = "Refresh" };

    /// <param name="act">The text of the button. Empty if the manager has to wait.</param>
    public void Show(string words, string limit, string act)
    {
        (this.words.Text, this.limit.Text, Act.Text) = (words, limit, act);
        (this.limit.Active, Act.Active) = (limit != "", act != "");
    }

    protected override Node BuildContents() => new Column { Gap = Space.Medium, Children = [words, limit, Act] };
}
