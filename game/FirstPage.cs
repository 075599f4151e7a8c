namespace Vantrel.Game;

/// <summary>What is seen until the key screens stand.</summary>
public sealed class FirstPage : Node
{
    static readonly TextStyle name = new(Face.FiguresItalic, 110, SKColors.White, Capitals: true);

    public FirstPage() => Add(new Label("Vantrel", name) { Anchor = new(.5f, .5f) });

    protected override void Draw(SKCanvas canvas) => canvas.DrawColor(new(0x0A, 0x12, 0x3A));
}
