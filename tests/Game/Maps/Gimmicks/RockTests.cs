using static Game.BossDragonRock;

namespace Tests;

/// <summary>Thrown rocks and nets, without the Dragon.</summary>
public sealed class RockTests
{
    [Fact]
    public void A_thrower_hurts_a_player_in_the_open_again_and_again_until_it_is_put_to_sleep()
    {
        using var game = Battlefield.Open(kit => kit.RockThrower(new(0, 0, 16), yaw: 0));
        var hits = new List<int>();
        game.Health.OnHitPlayer += (damage, _, _) => hits.Add(damage);
        game.RunUntil(() => hits.Count == 2, seconds: 14);
        game.Machine("RockThrower").Send(Kit.Deactivate);
        game.Run(seconds: 9);
        Assert.Equal([15, 15], hits);
    }

    [Fact]
    public void A_net_shields_the_player_and_its_rock_brings_a_wall_down()
    {
        using var game = Battlefield.Open(kit =>
        {
            kit.RockThrower(new(0, 0, 16), yaw: 0);
            kit.Net(new(0, 0, 3), yaw: 0, kit.CrackedWall(new(8, 0, 14), yaw: 0, width: 4, height: 3).Transform.Find("Heart")!);
        });
        var rock = game.The<BossDragonRock>();
        game.RunUntil(() => rock.CurrentState == State.Caught, seconds: 6).Run(seconds: 2.35f);
        Assert.InRange(Vector3.Distance(game.The<Trampoline>()._HoldLocator.Position, rock.Transform.Position), 0, 0.01f);
        game.RunUntil(() => game.Machine("CrackedWall").ActiveState == "On", seconds: 1.5f);
        Assert.Equal(State.Broken, rock.CurrentState);

        game.RunUntil(() => rock.CurrentState == State.Caught, seconds: 8);
        Assert.True(game.Health.IsFullHealth);
    }

    [Fact]
    public void A_group_refills_one_point_at_a_time_and_gets_its_broken_rocks_back()
    {
        using var game = Battlefield.Open(kit => kit.Put("Rocks", default).Add(new BossDragonRockGroupController
        {
            _ProvidePoints = [kit.Put("West", new(-9, 9, 9)).Transform, kit.Put("East", new(9, 9, 9)).Transform],
            _RockInstance = ThrownRockModel.BuildFloating,
            _RockReserveNum = 1,
        }));
        var group = game.The<BossDragonRockGroupController>();
        var rock = group.GetRock(new(5, 9, 9), chargeTime: 1)!;
        Assert.Equal("EastRock", rock.Name);
        Assert.Equal(9 + 26, game.Object("ReserveRock1").Transform.Position.Z, tolerance: 0.1f);

        game.Expect("既に補充待ちのProviderがいる").Expect("補充用の予備が戻ってきていない");
        Assert.Null(group.GetRock(default, chargeTime: 1));
        rock.Throw(dragon: null, damage: 30, new(9, 0, 9), ThrownRockModel.ThrowImpulse);
        game.Run(seconds: 1.5f);
        Assert.Equal(State.Broken, rock.CurrentState);
        Assert.Null(group.GetRock(default, chargeTime: 1));

        game.Run(seconds: 2);
        Assert.Equal("ReserveRock1", group.GetRock(new(5, 9, 9), chargeTime: 1)!.Name);
        Assert.Equal(State.Idle, rock.CurrentState);
    }
}
