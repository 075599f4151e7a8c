namespace Vantrel.Game;

/// <summary>Explains what a refresh of the squad's form does, and how many refreshes are left.</summary>
public sealed class FormRefreshView : LoadedPopup
{
    readonly Paragraph description = new("", TextStyles.Body) { Align = .5f };
    readonly Paragraph limit = new("", TextStyles.Note) { Align = .5f };

    public FormRefreshView()
        : base("Form refresh") => FitsContents = true;

    public Button RefreshButton { get; } = new("") { Icon = Icon.Autorenew, Name = "Refresh" };

    /// <param name="buttonText">The text of the button. Empty if the manager has to wait.</param>
    public void Show(string description, string limit, string buttonText)
    {
        this.description.Text = description;
        this.limit.Text = limit;
        this.limit.Active = limit != "";
        RefreshButton.Text = buttonText;
        RefreshButton.Active = buttonText != "";
    }

    protected override Node BuildContents() =>
        new Column { Gap = Space.Medium, Children = [description, limit, RefreshButton] };
}
