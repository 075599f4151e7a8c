namespace Vantrel.Look;

/// <summary>
/// A field for an amount of money, such as "1,500". While the manager is typing, the digits aren't grouped, and a short
/// form such as "1.5K" is shown beside them.
/// </summary>
public sealed class MoneyField : TextField
{
    public MoneyField(string name)
        : base(name, Icon.CashMultiple) => OnlyDigits = true;

    protected override void DrawValue(SKCanvas canvas)
    {
        if (!long.TryParse(Text, out long amount) || amount < 1000)
        {
            base.DrawValue(canvas);
            return;
        }
        if (!IsFocused)
        {
            canvas.Text(
                Format.Number(amount),
                FieldPainter.TextLeft,
                FieldPainter.TextCenterY,
                Enabled ? Style : Style.In(Palette.Disabled)
            );
            return;
        }
        base.DrawValue(canvas);
        if (Error == "" && !IsValid)
            canvas.Text(Format.Money(amount), W - Space.Medium, FieldPainter.TextCenterY, TextStyles.Note, 1);
    }
}
