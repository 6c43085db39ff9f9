namespace Orvane.App;

/// <summary>The screen that lists all achievements, and shows how much the player has already done for each of them.</summary>
sealed class GUIAchievements : ReadingScreen
{
    readonly AchievementManager achievements;

    public GUIAchievements(GlobalManager program)
    {
        name = ScreenNames.sceneNameGUIAchievements;
        achievements = program.achievements;
        var grid = new Grid { columns = 3, gap = new(10, 10) };
        grid.children.Add(achievements.achievements.Select(row));
        children.Add(
            new Column
            {
                size = new(1260, 792),
                padding = new(28, 22, 28, 24),
                gap = 16,
                surface = GameTheme.panel,
                margin = program.playingScenario ? new(0, 78, 0, 0) : default,
                children =
                {
                    head(
                        new Label(L.str("Achievements_Title")) { font = Cuts.title },
                        new Label(
                            L.str(
                                "Achievements_Count",
                                achievements.achievements.Count(one => one.achieved),
                                achievements.achievements.Count
                            )
                        )
                        {
                            font = Cuts.caption,
                            color = Palette.secondary,
                        }
                    ),
                    new ScrollView(grid) { stretch = Stretch.Both },
                },
            }
        );
    }

    Node row(Achievement ach) => new AchievementListEntry(ach, achievements.achievementValue(ach.type));
}
