namespace Vantrel.Look;

/// <summary>Draws hair and headwear.</summary>
readonly ref partial struct Head
{
    void HairBehind(Person person)
    {
        if (person.Hairstyle is Hairstyle.Long or Hairstyle.Bob or Hairstyle.Scarf)
        {
            var at = On(180, -9, 7);
            Oval(
                at.X,
                at.Y,
                14,
                person.Hairstyle == Hairstyle.Bob ? 13 : 18,
                person.Hairstyle == Hairstyle.Scarf ? look.Shirt.Darker(.2f) : person.HairColor.Darker(.15f)
            );
        }
        else if (person.Hairstyle == Hairstyle.Bun)
            Oval(On(180, 8, 15).X, On(180, 8, 15).Y, 6.5f, 6.5f, person.HairColor);
    }

    void Hair(Person person, bool covered)
    {
        if (outfit.Head == Headgear.Helmet)
            return;
        switch (person.Hairstyle)
        {
            case Hairstyle.None:
                break;
            case Hairstyle.Turban:
                Dome(17.4f, 23, turban, look.Trim);
                if (near > -.2f && !sight.Small)
                    Line(On(0, 8, 17), On(62, 17, 15), look.Trim.Darker(.3f), 1.5f);
                if (near > -.2f && !sight.Small)
                    Line(On(0, 8, 17), On(-62, 17, 15), look.Trim.Darker(.3f), 1.5f);
                break;
            case Hairstyle.Scarf:
                Dome(16.6f, 20, locks, look.Shirt);
                break;
            case var top when covered:
                Cover(14.8f, 16, top is Hairstyle.Long or Hairstyle.Bob ? locks : cropped, 0, person.HairColor);
                break;
            case Hairstyle.Cropped:
                Cover(14.8f, 18, cropped, 0, person.HairColor);
                break;
            case Hairstyle.Afro:
                Cover(20, 26, cropped, 0, person.HairColor);
                break;
            case Hairstyle.Curly:
                for (int i = 0; i < 7; i++)
                {
                    var (sin, cos) = MathF.SinCos((-84 + i * 28) * MathF.PI / 180);
                    Oval(13.5f * sin, -6 - 12.5f * cos, 6, 6, person.HairColor.Lighter(i % 2 * .08f));
                }
                Cover(15, 19, fringe, 0, person.HairColor);
                break;
            case Hairstyle.Quiff:
                Cover(15, 19.5f, cropped, 0, person.HairColor);
                if (near > -.2f)
                    Oval(right * 8, -15.5f, 9.5f, 6, person.HairColor);
                break;
            case Hairstyle.Long or Hairstyle.Bob:
                Cover(15.8f, 20, locks, 0, person.HairColor);
                break;
            default:
                Cover(15.4f, 20, fringe, 0, person.HairColor);
                break;
        }
    }

    /// <summary>Draws the peak of a cap or helmet.</summary>
    void Peak()
    {
        bool helmet = outfit.Head == Headgear.Helmet;
        var color = helmet ? look.Shirt.Darker(.22f) : look.Trim;
        float radius = helmet ? 17 : 14.5f;
        float reach = helmet ? 25 : 27;
        float high = helmet ? 9 : 9.6f;
        if (sight.Small)
        {
            var at = On(0, 3, 14);
            Oval(at.X, at.Y - 4, 5 + 8 * MathF.Abs(near), 3.4f, color);
            return;
        }
        using var builder = new SKPathBuilder();
        const int Steps = 8;
        var (left, wide) = Shown(62);
        for (int i = 0; i <= Steps; i++)
        {
            // the cap's peak bends down towards its sides
            float around = left + wide * i / Steps;
            float aside = around / 15;
            var at = On(around, high - aside * aside * .16f, radius + (reach - radius) * MathF.Cos(aside * .36f));
            if (i == 0)
                builder.MoveTo(at);
            else
                builder.LineTo(at);
        }
        for (int i = Steps; i >= 0; i--)
        {
            float around = left + wide * i / Steps;
            float aside = around / 15;
            builder.LineTo(On(around, high + 2 - aside * aside * .16f, radius));
        }
        builder.Close();
        using var peak = builder.Detach();
        paint.Color = color;
        canvas.DrawPath(peak, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 1;
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.Color = color.Darker(.5f);
        canvas.DrawPath(peak, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    void Hat()
    {
        Oval(0, -4, 25, 25 * .32f, white.Darker(.4f));
        Oval(0, -4.8f, 24, 24 * .3f, white.Darker(.08f));
        Dome(16, 21, cap, white);
    }

    void Helmet()
    {
        Dome(18.8f, 24, shell, sight.Small ? look.Shirt.Darker(.2f) : look.Shirt);
        // draws the visible part of a stripe that runs from the front of the helmet over its top
        using var builder = new SKPathBuilder();
        bool started = false;
        for (int i = 0; i <= 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 12);
            if (near * cos < -.04f)
                continue;
            float high = cos > 0 ? 9 : -9;
            var at = new SKPoint(right * 17 * cos, -(high + (21.4f - high) * sin));
            if (started)
                builder.LineTo(at);
            else
                builder.MoveTo(at);
            started = true;
        }
        using var stripe = builder.Detach();
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 1.5f + 5.5f * MathF.Abs(near);
        paint.StrokeCap = SKStrokeCap.Butt;
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.Color = look.Trim;
        canvas.DrawPath(stripe, paint);
        paint.Style = SKPaintStyle.Fill;
        // the grille in front of the face
        if (sight.Small)
        {
            if (near > .2f)
                Line(On(-46, -9, 17), On(46, -9, 17), steel, 2.4f);
            return;
        }
        Bar(-4.5f);
        Bar(-11);
        foreach (float around in new[] { -52, 0, 52f })
            if (Near(around) > -.1f)
                Line(On(around, -4.5f, 20), On(around, -11, 19.5f), steel, 1.7f);
    }

    void Bar(float high)
    {
        using var builder = new SKPathBuilder();
        bool started = false;
        for (float around = -80; around <= 80; around += 16)
        {
            if (Near(around) < -.12f)
                continue;
            var at = On(around, high, 20 - MathF.Abs(around) * .012f);
            if (!started)
                builder.MoveTo(at);
            else
                builder.LineTo(at);
            started = true;
        }
        if (!started)
            return;
        using var bar = builder.Detach();
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 1.9f;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.Color = steel;
        canvas.DrawPath(bar, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    void Band()
    {
        Cover(15, 19, cropped, 0, look.Person.HairColor);
        Cover(15.4f, 11.5f, band, 0, look.Trim);
    }
}
