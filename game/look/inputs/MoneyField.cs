namespace Vantrel.Look;

/// <summary>
/// A field for an amount of money, such as "1,500". While the manager is typing, the digits aren't grouped, and a short
/// form such as "1.5K" is shown beside them.
/// </summary>
public sealed class MoneyField : TextField
{
    public MoneyField(string name)
        : base(name, Icon.CashMultiple) => OnlyDigits = true;

    /// <summary>
    /// Groups the digits unless the manager is typing; then, the short form appears at the right edge.
    /// </summary>
    protected override void DrawValue(SKCanvas canvas)
    {
        bool canBeGrouped = long.TryParse(Text, out long amount) && amount >= 1000;
        if (canBeGrouped && !IsFocused)
        {
            var style = Enabled ? Style : Style.WithColor(Palette.Disabled);
            canvas.DrawText(Format.Number(amount), FieldPainter.TextLeft, FieldPainter.TextCenterY, style);
            return;
        }
        base.DrawValue(canvas);
        bool hasMark = Error != "" || IsValid;
        if (canBeGrouped && !hasMark)
            canvas.DrawText(
                Format.Money(amount),
                W - Space.Medium,
                FieldPainter.TextCenterY,
                TextStyles.Note,
                align: 1
            );
    }
}
