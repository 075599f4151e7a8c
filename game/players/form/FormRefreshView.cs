namespace Vantrel.Game;

/// <summary>Explains what a refresh of the squad's form does, and shows how many are left.</summary>
public sealed class FormRefreshView : LoadedPopup
{
    readonly Paragraph description = new("", TextStyles.Body) { Align = .5f }, limit = new("", TextStyles.Note) { Align = .5f };

    public FormRefreshView() : base("Form Refresh") => FitsContents = true;

    public Button RefreshButton { get; } = new("") { Icon = Icon.Autorenew, Name = "Refresh" };

    /// <param name="act">The text of the button. Empty if the manager has to wait.</param>
    public void Show(string words, string limit, string act)
    {
        (this.description.Text, this.limit.Text, RefreshButton.Text) = (words, limit, act);
        (this.limit.Active, RefreshButton.Active) = (limit != "", act != "");
    }

    protected override Node BuildContents() => new Column { Gap = Space.Medium, Children = [description, limit, RefreshButton] };
}
