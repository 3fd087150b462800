using Bench;

Table.Begin();
PhysicsRows.Run();
DrawingRows.Run();
return Table.End();
