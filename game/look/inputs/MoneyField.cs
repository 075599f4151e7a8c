namespace Vantrel.Look;

/// <summary>An amount of money to write. It can be read like any other, and tells how much it is while figures are added.</summary>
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
