namespace Vantrel.Look;

/// <summary>
/// A field for an amount of money. The digits are grouped, except while the manager types: then a short form of the amount, such as "1.5K",
/// is shown beside them.
/// </summary>
public sealed class MoneyField : Field
{
    public MoneyField(string name) : base(name, Icon.CashMultiple) => Digits = true;

    protected override void DrawWords(SKCanvas canvas)
    {
        if (!long.TryParse(Text, out long amount) || amount < 1000)
        {
            base.DrawWords(canvas);
            return;
        }
        if (!Focused)
        {
            canvas.Text(Format.Number(amount), FieldFace.Left, FieldFace.Line, Enabled ? Style : Style.In(Palette.Off));
            return;
        }
        base.DrawWords(canvas);
        if (Error == "" && !Valid) canvas.Text(Format.Money(amount), W - Space.Medium, FieldFace.Line, Letter.Note, 1);
    }
}
