namespace Vantrel.Game;

/// <summary>Why a match was lost, with a way to do better if the game has one.</summary>
sealed class LossReasonRow : Panel
{
    public LossReasonRow(LossReasonDataRow reason)
    {
        Padding = new Inset(Space.Medium + 4, Space.Small);
        var row = Add(new Row
        {
            Gap = Space.Medium,
            Height = Space.Touch,
            Children = [new Paragraph(reason.text_message, Letter.Note.In(Palette.Text).Sized(20)) { Grow = 1, Lines = 2 }],
        });
        if (reason.button_text == "" || !Templates.Has(reason.prefab_path)) return;
        Padding = new Inset(Space.Medium + 4, Space.Small, Space.Small, Space.Small);
        Button = row.Add(new Button(reason.button_text, ButtonKind.Secondary) { Small = true });
    }

    public Button? Button { get; }
}
