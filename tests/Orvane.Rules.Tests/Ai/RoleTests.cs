namespace Orvane.Rules.Tests;

public class RoleTests
{
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0.5, 1)]
    [InlineData(0, 3)]
    public void The_foolishness_of_a_role_decides_at_what_odds_it_attacks(float foolishness, float ratio)
    {
        var role = new AI_Role("bold", Some.computerWar().players[0]) { weightLikeFoolishness = foolishness };
        role.compute();
        Assert.Equal(ratio, role.engageBattleMinPowerRatio, 4);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5, 3)]
    [InlineData(1, 6)]
    public void A_role_that_likes_moving_plans_longer_paths(float moving, float steps) =>
        Assert.Equal(steps, new AI_Role("rider", Some.computerWar().players[0]) { weightLikeMoving = moving }.getMaxMoveRangeAllowed(3));

    [Fact]
    public void Only_an_expert_computer_is_exactly_as_aggressive_as_its_role_says()
    {
        var sc = Some.computerWar(DifficultyLevelType.Novice);
        var role = new AI_Role("soldier", sc.players[0]) { weightLikeAttack = 0.7f };
        long draws = sc.chance.draws;
        Assert.NotEqual(0.7f, role.weightLikeAttack);
        sc.levelOf = _ => DifficultyLevelType.Expert;
        Assert.Equal(0.7f, role.weightLikeAttack);
        Assert.Equal(draws + 2, sc.chance.draws);
    }

    [Fact]
    public void The_file_of_roles_changes_only_the_values_that_it_contains()
    {
        using var folder = Some.folder();
        folder.file(
            "assets/Data/Config/AI/AIRoles.csv",
            "x;Default;typeraider\n//note;1;1\npercentageLikeTransport;70;\npercentageLikeEnemyIncome;150;25\n"
        );
        var roles = new AI_Mind(Some.computerWar().players[0]).behaviour.aiRoles;
        Assert.Equal(["default", "typeraider"], roles.Keys);
        Assert.Equal((0.7f, 1f), (roles["default"].weightLikeTransport, roles["default"].weightLikeEnemyIncome));
        Assert.Equal((0f, 0.25f), (roles["typeraider"].weightLikeTransport, roles["typeraider"].weightLikeEnemyIncome));
    }

    [Fact]
    public void Without_the_file_of_roles_a_game_still_begins()
    {
        using var folder = Some.folder();
        Debugger.divert((_, _) => { });
        Assert.Equal(["default"], new AI_Mind(Some.computerWar().players[0]).behaviour.aiRoles.Keys);
    }

    [Fact]
    public void A_scenario_can_change_the_goals_of_a_side_during_the_war()
    {
        using var folder = Some.folder();
        var sc = Some.computerWar();
        var region = Some.region(sc, "Hill", sc.nationSides[1]);
        folder.file(
            $"Scenarios/War/{PathGameData.scenarioAIFilename}",
            $$$"""
            {"scenarioai": [{"side": "{{{sc.nationSides[0]!.id}}}", "turns": [
                {"turn": 3, "regionInterestPoints": {"{{{region.id}}}": 10, "{{{Guid.Empty}}}": 99}, "areaAttractionPoints": {"North": 0.5}},
                {"turn": 1, "trigger": "RegionConquered", "triggerRegions": ["{{{region.id}}}"]}]}]}
            """
        );
        region.areas = ["North"];
        var behaviour = sc.awake().behaviour;
        Assert.Equal(0, behaviour.mainAIProfile!.getZoneAttractionScore(region));
        sc.current!.currentTurn = 4;
        behaviour.updateAIProfilesFromDictionary();
        Assert.Equal(0.5f, behaviour.mainAIProfile!.getZoneAttractionScore(region));
        region.nationSide = sc.nationSides[0];
        behaviour.updateAIProfilesFromDictionary();
        Assert.Equal(0, behaviour.mainAIProfile!.getZoneAttractionScore(region));
    }
}
