namespace Vantrel.Bench;

/// <summary>A match's ground with fifteen people and the ball in motion, between the board and the controls.</summary>
sealed class GroundPage : Node
{
    public GroundPage() => Children =
    [
        new Backdrop(),
        new Column
        {
            Children =
            [
                new TopBar("Hawks 164/4", "need 18 from 15 balls"),
                new Node { Grow = 1, Children = [new Field(), new Players()] },
                new Panel { Height = 330, Children = [new Heading("This over"), new Button("Next over")] },
            ],
        },
    ];

    sealed class Field : Node
    {
        public Field() => Kept = true;

        protected override void Draw(SKCanvas canvas) => Look.Stadium.Draw(canvas, Box, floodlit: true);
    }

    sealed class Players : Node
    {
        static readonly PlayerLook fielder = Jersey.Kits[1].Figure(), batsman = Jersey.Kits[2].Figure(1);
        float time;

        protected override void OnStart() => this.EachFrame(seconds =>
        {
            time += seconds;
            Invalidate();
        });

        protected override void Draw(SKCanvas canvas)
        {
            for (int i = 0; i < 11; i++)
            {
                var (sin, cos) = MathF.SinCos(i * .57f);
                float x = 360 + 280 * sin + 20 * MathF.Sin(time + i), y = 400 + 300 * cos + 20 * MathF.Cos(time + i);
                Figure.Fielder(canvas, x, y, 60, fielder, i * 32 + time * 20, time + i * .1f);
                canvas.Text($"Fielder {i}", x, y + 30, Letter.SmallNote.Sized(15), .5f);
            }
            for (int i = 0; i < 2; i++) Figure.Batsman(canvas, 350 + i * 30, 330 + 160 * MathF.Abs(MathF.Sin(time + i)), 60, batsman, 180 * i, time + i);
            Equipment.Ball(canvas, 360 + 300 * MathF.Sin(time * 2), 400 + 200 * MathF.Cos(time * 3), 14, white: true);
        }
    }
}
